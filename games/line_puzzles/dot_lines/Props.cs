using SkiaSharp;

namespace Whale.LinePuzzles.DotLines;

/// <summary>What the things of the game look like.</summary>
static class Props
{
    static readonly SKColor Ink = new(0xFF14213D);

    public static Art Cell { get; } = Art.Draw(100, 100, canvas =>
    {
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        canvas.DrawRoundRect(4, 4, 92, 92, 22, 22, paint);
    });

    /// <summary>Light, to be tinted in the colour of its pair.</summary>
    public static Art Dot { get; } = Art.Draw(100, 100, canvas =>
    {
        using var paint = new SKPaint { Color = new(0xFFC4C4C4), IsAntialias = true };
        canvas.DrawCircle(50, 50, 49, paint);
        paint.Color = SKColors.White;
        canvas.DrawCircle(50, 46, 45, paint);
    });

    /// <summary>In colours of its own, with a rim that stands out from the dark board.</summary>
    public static Art Face { get; } = Art.Draw(100, 100, canvas =>
    {
        using var paint = new SKPaint { IsAntialias = true, StrokeWidth = 5 };
        foreach (var x in (ReadOnlySpan<int>)[32, 68])
        {
            paint.Color = SKColors.White;
            canvas.DrawCircle(x, 40, 14, paint);
            paint.Color = Ink;
            canvas.DrawCircle(x, 42, 8, paint);
        }
        canvas.DrawArc(new(32, 40, 68, 80), 0, 180, useCenter: true, paint);
        paint.Color = SKColors.White;
        canvas.DrawArc(new(37, 42, 63, 75), 0, 180, useCenter: true, paint);
        paint.Style = SKPaintStyle.Stroke;
        canvas.DrawCircle(50, 50, 47, paint);
    });
}
