using SkiaSharp;

namespace Whale.Vision.Following;

/// <summary>The ball that the eyes follow. It glows softly and shows a small picture, such as a butterfly.</summary>
public sealed class Ball : Drawable
{
    const float Middle = 50;
    const float Radius = 36;

    static readonly Art Body = Art.Painted(Middle * 2, Middle * 2, canvas =>
    {
        SKColor[] glowColors = [SKColors.White.WithAlpha(120), SKColors.Transparent];
        const float glowRadius = Middle; // reaches the edges of the picture
        var glow = SKShader.CreateRadialGradient(new(Middle, Middle), glowRadius, glowColors, [0.7f, 1], SKShaderTileMode.Clamp);
        DrawDisc(canvas, glowRadius, glow);

        SKColor[] ballColors = [SKColors.White, new(0xFFD0D0D0)];
        var light = new SKPoint(Middle - 8, Middle - 12);
        DrawDisc(canvas, Radius, SKShader.CreateRadialGradient(light, Radius * 1.4f, ballColors, SKShaderTileMode.Clamp));
    });

    /// <summary>Number of training phases that have started.</summary>
    int trainingCount;

    public Color Color { get; set; }

    /// <summary>Small pictures on the ball, such as a butterfly. Each training phase shows the next one.</summary>
    public required Art[] Pictures { get; init; }

    static void DrawDisc(SKCanvas canvas, float radius, SKShader shader)
    {
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        canvas.DrawCircle(Middle, Middle, radius, paint);
    }

    /// <summary>Shows the next picture, or still the first one in the first training phase. Call this at the start of each phase.</summary>
    public void ShowNextPicture() => trainingCount++;

    protected override void Draw(Painter painter)
    {
        // The first picture is already visible before the first training phase.
        var index = Math.Max(0, trainingCount - 1) % Pictures.Length;
        Draw(painter, Area, Color, Pictures[index]);
    }

    public static void Draw(Painter painter, Rect area, Color color, Art picture)
    {
        painter.Draw(Body, area, color: color);
        painter.Draw(picture, Rect.Around(area.Center, area.Size * 0.5f));
    }
}
