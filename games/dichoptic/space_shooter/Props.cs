using SkiaSharp;

namespace Whale.Dichoptic.SpaceShooter;

/// <summary>What the icons lack.</summary>
static class Props
{
    /// <summary>White, so that it is as bright as can be to the eye that sees it.</summary>
    public static readonly Art Bullet = Art.Draw(30, 70, canvas => DrawBullet(canvas, 15, 35, 1));

    public static readonly Art EnemyBullet = Art.Draw(40, 40, canvas =>
    {
        Disc(canvas, 20, 20, 20, new(0xFFFF7A3C));
        Disc(canvas, 20, 20, 12, new(0xFFFFE08A));
    });

    public static readonly Art DoubleBullet = InBubble(canvas =>
    {
        DrawBullet(canvas, 36, 50, 0.8f);
        DrawBullet(canvas, 64, 50, 0.8f);
    });

    public static readonly Art TripleBullet = InBubble(canvas =>
    {
        DrawBullet(canvas, 50, 46, 0.75f);
        DrawBullet(canvas, 27, 54, 0.75f, -15);
        DrawBullet(canvas, 73, 54, 0.75f, 15);
    });

    public static readonly Art DamageBoost = InBubble(canvas => Art.Icon("fire").Paint(canvas, 18, 16, 64));
    public static readonly Art FireRateBoost = InBubble(canvas => Art.Icon("high-voltage").Paint(canvas, 18, 18, 64));

    static Art InBubble(Action<SKCanvas> paint) => Art.Draw(100, 100, canvas =>
    {
        Disc(canvas, 50, 50, 49, SKColors.White);
        Disc(canvas, 50, 50, 43, new(0xFF2EA8C9));
        paint(canvas);
    });

    static void DrawBullet(SKCanvas canvas, float x, float y, float scale, float angle = 0)
    {
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(angle);
        canvas.Scale(scale);
        canvas.DrawRoundRect(-12, -32, 24, 64, 12, 12, paint);
        canvas.Restore();
    }

    static void Disc(SKCanvas canvas, float x, float y, float radius, SKColor color)
    {
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        canvas.DrawCircle(x, y, radius, paint);
    }
}
