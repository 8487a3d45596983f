using SkiaSharp;

namespace Whale.Media.VideoPlayer;

/// <summary>Discs in two colours, which stimulate the eye strongly while they rotate.</summary>
static class TrainingDiscs
{
    const float Radius = 500;

    // A disc consists of this many rings and sectors. Each piece has a single colour.
    const int Rings = 80;
    const int Sectors = 240;

    static readonly (SKColor First, SKColor Second) BlackAndWhite = (SKColors.Black, SKColors.White);
    static readonly (SKColor First, SKColor Second) RedAndYellow = (SKColors.Red, SKColors.Yellow);

    // Each function colours a disc. A full turn is an angle of 1, so "angle * 12" gives 12 rays of each colour. The distance from the
    // centre bends these rays to spirals, or shifts them from ring to ring.
    public static Art[] All { get; } =
    [
        Disc(BlackAndWhite, (angle, _) => angle * 12),
        Disc(RedAndYellow, (angle, _) => angle * 6),
        Disc(BlackAndWhite, (angle, distance) => angle * 4 + distance * 5),
        Disc(RedAndYellow, (angle, distance) => angle * 3 - distance * 4),
        Disc(BlackAndWhite, (angle, distance) => angle * 8 + MathF.Floor(distance * 5)),
        Disc(RedAndYellow, (angle, distance) => angle * 10 + MathF.Floor(distance * 4)),
    ];

    /// <summary>Draws a disc with a pattern in two colours.</summary>
    /// <param name="pattern">
    /// Takes a point's angle and its distance from the centre, both from 0 to 1. The point gets the first colour if the fractional part of
    /// the result is below 0.5.
    /// </param>
    static Art Disc((SKColor First, SKColor Second) colors, Func<float, float, float> pattern) => Art.Painted(Radius * 2, Radius * 2, canvas =>
    {
        using var paint = new SKPaint { IsAntialias = false };
        // Each ring covers the inner part of the previous one.
        for (var ring = Rings; ring > 0; ring--)
        {
            var outerRadius = Radius * ring / Rings;
            var bounds = SKRect.Create(Radius - outerRadius, Radius - outerRadius, outerRadius * 2, outerRadius * 2);
            for (var sector = 0; sector < Sectors; sector++)
            {
                var value = pattern((sector + 0.5f) / Sectors, (ring - 0.5f) / Rings);
                var fraction = value - MathF.Floor(value);
                paint.Color = fraction < 0.5f ? colors.First : colors.Second;
                // Slightly wider than a sector, so that no gaps are visible.
                canvas.DrawArc(bounds, startAngle: sector * 360f / Sectors, sweepAngle: 361f / Sectors, useCenter: true, paint);
            }
        }
    });
}
