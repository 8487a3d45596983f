using SkiaSharp;

namespace Whale.PlacementPuzzles.CountingHouse;

/// <summary>What the figures and their house look like.</summary>
static class Props
{
    /// <summary>Light, to be tinted.</summary>
    public static Art Body { get; } = Art.Draw(100, 130, canvas =>
    {
        foreach (var x in (ReadOnlySpan<int>)[34, 66]) Oval(canvas, x, 122, 15, 8, 0xFF9A9A9A);
        foreach (var x in (ReadOnlySpan<int>)[12, 88]) Oval(canvas, x, 84, 11, 15, 0xFFD0D0D0);
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        canvas.DrawRoundRect(14, 4, 72, 116, 36, 36, paint);
    });

    public static Art Face { get; } = Art.Draw(100, 130, canvas =>
    {
        foreach (var x in (ReadOnlySpan<int>)[36, 64])
        {
            Oval(canvas, x, 42, 11, 13, 0xFFFFFFFF);
            Oval(canvas, x, 44, 6, 8, Ink);
            Oval(canvas, x + (x - 50) / 2, 60, 6, 4, 0x80FF7A7A);
        }
        using var paint = new SKPaint { Color = Ink, IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 4, StrokeCap = SKStrokeCap.Round };
        canvas.DrawArc(new(42, 54, 58, 68), 20, 140, useCenter: false, paint);
    });

    public static Art House { get; } = Art.Draw(300, 280, canvas =>
    {
        Shape(canvas, "M 214 20 h 34 v 90 h -34 Z", 0xFFC9634F);
        Shape(canvas, "M 40 120 L 150 24 L 260 120 V 274 Q 260 280 254 280 H 46 Q 40 280 40 274 Z", 0xFFFFE9C4);
        Shape(canvas, "M 40 250 H 260 V 274 Q 260 280 254 280 H 46 Q 40 280 40 274 Z", 0xFFE9C48F);
        Shape(canvas, "M 110 280 V 202 A 40 40 0 0 1 190 202 V 280 Z", 0xFFB8733F);
        Shape(canvas, "M 119 280 V 204 A 31 31 0 0 1 181 204 V 280 Z", 0xFF4B2F25);
        foreach (var x in (ReadOnlySpan<int>)[56, 202])
        {
            Shape(canvas, $"M {x} 170 h 42 v 44 h -42 Z", 0xFFFFFFFF);
            Shape(canvas, $"M {x + 5} 175 h 14 v 34 h -14 Z m 18 0 h 14 v 34 h -14 Z", 0xFF7CCBF5);
        }
        Oval(canvas, 150, 106, 24, 24, 0xFFFFFFFF);
        Oval(canvas, 150, 106, 18, 18, 0xFF7CCBF5);
        Shape(canvas, "M 150 6 Q 156 6 162 11 L 294 126 Q 302 136 292 144 Q 283 152 273 144 L 150 38 L 27 144 Q 17 152 8 144 Q -2 136 6 126 L 138 11 Q 144 6 150 6 Z", 0xFFFF5A4F);
    });

    const uint Ink = 0xFF22385C;

    static void Oval(SKCanvas canvas, float x, float y, float width, float height, uint color)
    {
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        canvas.DrawOval(x, y, width, height, paint);
    }

    static void Shape(SKCanvas canvas, string outline, uint color)
    {
        using var path = SKPath.ParseSvgPathData(outline);
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        canvas.DrawPath(path, paint);
    }
}
