using SkiaSharp;

namespace Whale.Media.VideoPlayer;

/// <summary>Discs in two colours, which stimulate the eye strongly while they rotate.</summary>
static class RasterImages
{
    const float Radius = 500;

    static readonly SKColor[] Colors = [SKColors.Black, SKColors.White, SKColors.Red, SKColors.Yellow];

    public static Art[] All { get; } =
    [
        Disc(0, (angle, _) => angle * 12), Disc(2, (angle, _) => angle * 6),
        Disc(0, (angle, far) => angle * 4 + far * 5), Disc(2, (angle, far) => angle * 3 - far * 4),
        Disc(0, (angle, far) => angle * 8 + MathF.Floor(far * 5)), Disc(2, (angle, far) => angle * 10 + MathF.Floor(far * 4)),
    ];

    /// <summary>Draws a disc with a pattern in two colours.</summary>
    /// <param name="color">Index of the first colour. The second colour is the next one in the list.</param>
    /// <param name="rule">
    /// Takes a point's angle and its distance from the centre, both from 0 to 1. The point gets the first colour if the fractional part of
    /// the result is below 0.5.
    /// </param>
    static Art Disc(int color, Func<float, float, float> rule) => Art.Draw(Radius * 2, Radius * 2, canvas =>
    {
        const int rings = 80, parts = 240;
        using var paint = new SKPaint { IsAntialias = false };
        for (var ring = rings; ring > 0; ring--)
            for (var part = 0; part < parts; part++)
            {
                var number = rule((part + 0.5f) / parts, (ring - 0.5f) / rings);
                paint.Color = Colors[color + (number - MathF.Floor(number) < 0.5f ? 0 : 1)];
                var reach = Radius * ring / rings;
                canvas.DrawArc(SKRect.Create(Radius - reach, Radius - reach, reach * 2, reach * 2), part * 360f / parts, 361f / parts, true, paint);
            }
    });
}
