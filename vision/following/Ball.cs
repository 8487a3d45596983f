using SkiaSharp;

namespace Whale.Vision.Following;

/// <summary>What the eyes follow: a bright ball in a soft glow, with a small dark middle that holds the look.</summary>
sealed class Ball : Drawable
{
    const float Middle = 50;
    const float Radius = 36;

    static readonly Art Body = Art.Draw(Middle * 2, Middle * 2, canvas =>
    {
        Disc(canvas, Middle, SKShader.CreateRadialGradient(
            new(Middle, Middle), Middle, [SKColors.White.WithAlpha(120), SKColors.Transparent], [0.7f, 1], SKShaderTileMode.Clamp));
        Disc(canvas, Radius, SKShader.CreateRadialGradient(
            new(Middle - 8, Middle - 12), Radius * 1.4f, [SKColors.White, new(0xFFD0D0D0)], SKShaderTileMode.Clamp));
    });

    static readonly Art Target = Art.Draw(Middle * 2, Middle * 2, canvas =>
    {
        Disc(canvas, 17, SKShader.CreateColor(SKColors.White));
        Disc(canvas, 12.5f, SKShader.CreateColor(new(0xFF16263F)));
        Disc(canvas, 4, SKShader.CreateColor(SKColors.White));
    });

    public Color Color { get; set; }

    protected override void Draw(Painter painter) => Draw(painter, Area, Color);

    public static void Draw(Painter painter, Rect place, Color color)
    {
        painter.Draw(Body, place, color: color);
        painter.Draw(Target, place);
    }

    static void Disc(SKCanvas canvas, float radius, SKShader shader)
    {
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        canvas.DrawCircle(Middle, Middle, radius, paint);
    }
}
