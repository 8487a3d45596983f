using SkiaSharp;

namespace Whale.Dichoptic.FallingFruit;

static class Fruit
{
    /// <summary>Pale, since all of it has to be bright in one colour of the screen.</summary>
    static readonly Art Watermelon = Art.Draw(100, 100, canvas =>
    {
        canvas.RotateDegrees(40, 50, 50);
        Slice(canvas, 48, new(0xFF2FA866));
        Slice(canvas, 42, SKColors.White);
        Slice(canvas, 37, new(0xFFFFB0B8));
        using var seed = new SKPaint { Color = new(0xFF5A2530), IsAntialias = true };
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(32, 42), (50, 42), (68, 42), (41, 54), (59, 54)]) canvas.DrawOval(x, y, 2.6f, 4, seed);
    });

    /// <summary>How each kind looks. The index of a kind is its place in this list.</summary>
    public static readonly Art[] Kinds = [Watermelon, Art.Icon("shortcake"), Art.Icon("soft-ice-cream"), Art.Icon("red-apple")];

    static void Slice(SKCanvas canvas, float radius, SKColor color)
    {
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        canvas.DrawArc(SKRect.Create(50 - radius, 32 - radius, radius * 2, radius * 2), 0, 180, useCenter: true, paint);
    }
}
