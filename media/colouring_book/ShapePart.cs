using System.Numerics;
using SkiaSharp;

namespace Whale.Media.ColouringBook;

/// <summary>A part of a picture that is filled as one.</summary>
/// <param name="path">Its rim, around the middle of the page; y grows downwards.</param>
/// <param name="before">What lies before it and hides some of it.</param>
public sealed class ShapePart(SKPath path, IReadOnlyList<SKPath> before)
{
    /// <summary>Pixels for a unit of the page. They needn't be fine, since the edges lie beneath the outline.</summary>
    const float Detail = 96;

    public SKPath Path => path;

    /// <summary>What is seen of it, in white.</summary>
    public Art Art => field ??= Art.Draw(Bounds.Width, Bounds.Height, canvas =>
    {
        canvas.Translate(-Bounds.Left, -Bounds.Top);
        Paint(canvas, SKColors.White);
    }, pixels: (int)(MathF.Max(Bounds.Width, Bounds.Height) * Detail) + 1);

    public Vector2 Middle => new(Bounds.MidX, -Bounds.MidY);

    SKRect Bounds { get; } = path.TightBounds;

    public bool Contains(Vector2 point) => path.Contains(point.X, -point.Y);

    public void Paint(SKCanvas canvas, SKColor color)
    {
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        canvas.SaveLayer();
        canvas.DrawPath(path, paint);
        paint.BlendMode = SKBlendMode.Clear;
        foreach (var other in before)
            if (other.Bounds.IntersectsWith(Bounds)) canvas.DrawPath(other, paint);
        canvas.Restore();
    }
}
