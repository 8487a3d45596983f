using SkiaSharp;

namespace Whale.Frame;

/// <summary>An SVG path in one colour, in a square of 200 by 200 with y pointing down.</summary>
/// <param name="LineWidth">At 0 the path is filled.</param>
/// <param name="ClipPath">SVG path to which this one is clipped, or empty.</param>
readonly record struct Shape(string Color, string Path, float LineWidth = 0, string ClipPath = "")
{
    public void Paint(SKCanvas canvas)
    {
        using var path = SKPath.ParseSvgPathData(Path);
        using var paint = new SKPaint
        {
            Color = SKColor.Parse(Color),
            IsAntialias = true,
            IsStroke = LineWidth > 0,
            StrokeWidth = LineWidth,
            StrokeCap = SKStrokeCap.Round,
            StrokeJoin = SKStrokeJoin.Round,
        };
        using var restore = new SKAutoCanvasRestore(canvas);
        if (ClipPath != "")
        {
            using var clipPath = SKPath.ParseSvgPathData(ClipPath);
            canvas.ClipPath(clipPath, antialias: true);
        }
        canvas.DrawPath(path, paint);
    }

    /// <summary>Returns an SVG path of several discs, each given by its centre and radius.</summary>
    public static string Discs(params ReadOnlySpan<(float X, float Y, float Radius)> discs)
    {
        var path = "";
        foreach (var (x, y, radius) in discs)
            path += FormattableString.Invariant($"M {x - radius} {y} a {radius} {radius} 0 1 0 {radius * 2} 0 a {radius} {radius} 0 1 0 {-radius * 2} 0 Z ");
        return path;
    }

    /// <summary>Returns an SVG path of several four-pointed stars.</summary>
    public static string Stars(params ReadOnlySpan<(float X, float Y, float Radius)> stars)
    {
        var path = "";
        foreach (var (x, y, radius) in stars)
            path += FormattableString.Invariant(
                $"M {x} {y - radius} Q {x} {y} {x + radius} {y} Q {x} {y} {x} {y + radius} Q {x} {y} {x - radius} {y} Q {x} {y} {x} {y - radius} Z ");
        return path;
    }
}
