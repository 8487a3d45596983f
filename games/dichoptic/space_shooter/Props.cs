using SkiaSharp;

namespace Whale.Dichoptic.SpaceShooter;

/// <summary>Pictures of objects for which there is no emoji.</summary>
static class Props
{
    /// <summary>The bullet is white, because white looks brightest through the red and blue glasses.</summary>
    public static readonly Art Bullet = Art.Painted(30, 70, canvas => DrawBullet(canvas, 15, 35, scale: 1));

    /// <summary>The enemy's bullet has a dark outline, so that it is visible in front of the white ship that it hits.</summary>
    public static readonly Art EnemyBullet = Art.Painted(52, 52, canvas =>
    {
        DrawDisc(canvas, radius: 26, new(0xFF222222));
        DrawDisc(canvas, radius: 20, new(0xFFFF7A3C));
        DrawDisc(canvas, radius: 12, new(0xFFFFE08A));
    });

    static readonly Art DarkFace = Art.Svg(100, 100, """
        <circle cx="38" cy="38" r="8" fill="#222"/><circle cx="62" cy="38" r="8" fill="#222"/>
        <path fill="none" stroke="#222" stroke-width="4" stroke-linecap="round" d="M42 53Q50 60 58 53"/>
        """);

    /// <summary>
    /// The octopus emoji with a darker face, because the emoji's original face is invisible through the red and blue glasses.
    /// </summary>
    public static readonly Art Octopus = Art.Painted(100, 100, canvas =>
    {
        Art.Emoji("octopus").Paint(canvas, 0, 0, 100);
        DarkFace.Paint(canvas, 0, 0, 100);
    });

    static readonly Color BubbleColor = Color.Hex("#2EA8C9");

    // Widths of the pictures in their bubbles, as fractions of the bubble's width. The painted bullets have a margin already.
    const float PaintedWidth = 1;
    const float EmojiWidth = 0.64f;

    public static readonly Art DoubleBulletPowerUp = Art.Painted(100, 100, canvas =>
    {
        DrawBullet(canvas, 36, 50, scale: 0.8f, angle: 25);
        DrawBullet(canvas, 64, 50, scale: 0.8f, angle: 25);
    }).InBubble(BubbleColor, PaintedWidth);

    public static readonly Art TripleBulletPowerUp = Art.Painted(100, 100, canvas =>
    {
        DrawBullet(canvas, 50, 46, scale: 0.75f);
        DrawBullet(canvas, 27, 54, scale: 0.75f, angle: -15);
        DrawBullet(canvas, 73, 54, scale: 0.75f, angle: 15);
    }).InBubble(BubbleColor, PaintedWidth);

    public static readonly Art DamagePowerUp = Art.Emoji("fire").InBubble(BubbleColor, EmojiWidth);
    public static readonly Art FireRatePowerUp = Art.Emoji("high-voltage").InBubble(BubbleColor, EmojiWidth);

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

    /// <summary>Draws a disc in the middle of the enemy's bullet.</summary>
    static void DrawDisc(SKCanvas canvas, float radius, SKColor color)
    {
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        canvas.DrawCircle(26, 26, radius, paint);
    }
}
