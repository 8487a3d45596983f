using SkiaSharp;

namespace Whale.Vision.Following;

/// <summary>The ball that the eyes follow. It glows softly and shows a small picture, such as a butterfly.</summary>
public sealed class Ball : Drawable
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

    int trainings;

    public Color Color { get; set; }

    /// <summary>Small pictures on the ball, such as a butterfly. Each training phase shows the next one.</summary>
    public required Art[] Passengers { get; init; }

    public void TakeNext() => trainings++;

    protected override void Draw(Painter painter) => Draw(painter, Area, Color, Passengers[Math.Max(0, trainings - 1) % Passengers.Length]);

    public static void Draw(Painter painter, Rect area, Color color, Art passenger)
    {
        painter.Draw(Body, area, color: color);
        painter.Draw(passenger, Rect.Around(area.Center, area.Size * 0.5f));
    }

    static void Disc(SKCanvas canvas, float radius, SKShader shader)
    {
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        canvas.DrawCircle(Middle, Middle, radius, paint);
    }
}
