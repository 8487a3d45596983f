using SkiaSharp;

namespace Whale.Vision.SupplyDrop;

/// <summary>Pictures in white and grey, because the red and blue glasses leave only their brightness, not their hue.</summary>
static class Pictures
{
    static readonly SKColor Light = SKColors.White;
    static readonly SKColor Middle = new(0xFFB8B8B8);
    static readonly SKColor Dark = new(0xFF5A5A5A);
    static readonly SKColor Darkest = new(0xFF222222);

    /// <summary>The hull of a <see cref="Ship"/>, extended upwards to its deck.</summary>
    const string OutlinePath = "M 8 18 H 592 L 540 140 Q 536 152 520 152 H 80 Q 64 152 60 140 Z";

    /// <summary>A toy aircraft that flies to the right.</summary>
    public static Art Plane { get; } = Art.Painted(200, 120, canvas =>
    {
        Shape(canvas, "M 8 14 L 34 14 L 62 52 L 22 58 Z", Middle); // tail
        Shape(canvas, "M 12 52 Q 90 26 150 32 Q 186 38 186 62 Q 184 86 140 90 Q 70 92 12 60 Z", Light); // body
        Shape(canvas, "M 30 66 Q 90 72 184 68 Q 178 86 140 90 Q 80 92 30 66 Z", Dark);
        Shape(canvas, "M 124 33 Q 164 30 170 52 L 128 54 Z", Darkest); // cockpit
        for (var x = 58; x <= 106; x += 24) RoundWindow(canvas, x, 50, Darkest);
        Shape(canvas, "M 66 72 L 118 72 L 92 112 L 58 112 Z", Middle); // wing
        Shape(canvas, "M 186 30 h 8 v 64 h -8 Z", Middle); // propeller
    });

    /// <summary>A ship with a runway on its deck.</summary>
    public static Art Ship { get; } = Art.Painted(600, 160, canvas =>
    {
        Shape(canvas, "M 14 34 H 586 L 540 140 Q 536 152 520 152 H 80 Q 64 152 60 140 Z", Dark);
        Shape(canvas, "M 36 84 H 564 L 560 94 H 40 Z", Middle);
        Shape(canvas, "M 6 14 H 594 Q 600 14 600 20 V 36 Q 600 42 594 42 H 6 Q 0 42 0 36 V 20 Q 0 14 6 14 Z", Light);
        for (var x = 60; x <= 500; x += 88) Shape(canvas, $"M {x} 24 h 44 v 8 h -44 Z", Dark);
        for (var x = 110; x <= 490; x += 76) RoundWindow(canvas, x, 64, Light);
    });

    /// <summary>Dashed outline that shows where a ship has to be.</summary>
    public static Art Outline { get; } = Art.Painted(600, 160, canvas =>
    {
        using var path = SKPath.ParseSvgPathData(OutlinePath);
        using var dashes = SKPathEffect.CreateDash([26, 16], 0);
        using var paint = new SKPaint
        {
            Color = Light,
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = 12,
            PathEffect = dashes,
        };
        canvas.DrawPath(path, paint);
    });

    /// <summary>Shown instead of <see cref="Outline"/> when it is time to tap.</summary>
    public static Art FilledOutline { get; } = Art.Painted(600, 160, canvas =>
    {
        using var path = SKPath.ParseSvgPathData(OutlinePath);
        using var filling = new SKPaint { Color = Light.WithAlpha(80), IsAntialias = true };
        using var line = new SKPaint
        {
            Color = Light,
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = 20,
            StrokeJoin = SKStrokeJoin.Round,
        };
        canvas.DrawPath(path, filling);
        canvas.DrawPath(path, line);
    });

    /// <summary>Draws a round window with its centre at this position.</summary>
    static void RoundWindow(SKCanvas canvas, int x, int y, SKColor color) =>
        Shape(canvas, $"M {x - 8} {y} a 8 8 0 1 0 16 0 a 8 8 0 1 0 -16 0", color);

    static void Shape(SKCanvas canvas, string outline, SKColor color)
    {
        using var path = SKPath.ParseSvgPathData(outline);
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        canvas.DrawPath(path, paint);
    }
}
