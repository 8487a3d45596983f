using SkiaSharp;

namespace Whale.Media.ColouringBook;

/// <summary>An area of a colouring page that a single tap fills with colour.</summary>
/// <param name="path">Outline of the part. (0, 0) is the centre of the page, and y points down.</param>
/// <param name="inFront">Parts in front of this one, which may hide some of it.</param>
public sealed class ShapePart(SKPath path, IReadOnlyList<SKPath> inFront)
{
    /// <summary>
    /// Resolution of a filled part, in pixels per page unit. It can be low, because the black outline hides the part's edges.
    /// </summary>
    const float Detail = 96;

    /// <summary>Distance between consecutive points of the part's outline, in page units.</summary>
    const float Fineness = 0.03f;

    /// <summary>Cosine of 37 degrees. The outline gets a sharp corner where it bends by more than this angle.</summary>
    const float Corner = 0.8f;

    /// <summary>Picture of the part's visible area in white, so that it can be tinted.</summary>
    public Art Art => field ??= ArtIn([SKColors.White]);

    public Vector2 Center => new(Bounds.MidX, -Bounds.MidY);

    SKRect Bounds { get; } = path.TightBounds;

    public bool Contains(Vector2 point) => path.Contains(point.X, -point.Y);

    /// <summary>Returns the visible pieces of the part's outline.</summary>
    public IEnumerable<Vector2[]> SeenRims()
    {
        var piece = new List<Vector2>();
        using var rim = new SKPathMeasure(path, forceClosed: true);
        do
        {
            var steps = (int)(rim.Length / Fineness) + 1;
            var incoming = Vector2.Zero;
            for (var step = 0; step <= steps; step++)
            {
                rim.GetPositionAndTangent(rim.Length * step / steps, out var point, out var tangent);
                var (at, outgoing) = (new Vector2(point.X, -point.Y), new Vector2(tangent.X, -tangent.Y));
                var isHidden = inFront.Any(other => other.Contains(point.X, point.Y));
                if (!isHidden && piece.Count > 0 && Vector2.Dot(incoming, outgoing) < Corner) piece.Add(Intersection(piece[^1], incoming, at, outgoing));
                if (!isHidden) piece.Add(at);
                incoming = outgoing;
                if (piece.Count == 0 || !isHidden && step < steps) continue;
                yield return [.. piece];
                piece.Clear();
            }
        }
        while (rim.NextContour());
    }

    /// <summary>Returns the intersection of two lines, each given by a point and a direction.</summary>
    static Vector2 Intersection(Vector2 from, Vector2 incoming, Vector2 to, Vector2 outgoing)
    {
        var fraction = Vector2.Cross(to - from, outgoing) / Vector2.Cross(incoming, outgoing);
        return float.IsFinite(fraction) ? from + incoming * Math.Clamp(fraction, 0, Fineness) : from;
    }

    /// <summary>Returns a picture of the part's visible area in one colour, or with a gradient of several.</summary>
    public Art ArtIn(SKColor[] colors) => Art.Draw(Bounds.Width, Bounds.Height, canvas =>
    {
        canvas.Translate(-Bounds.Left, -Bounds.Top);
        Paint(canvas, colors);
    }, pixels: (int)(MathF.Max(Bounds.Width, Bounds.Height) * Detail) + 1);

    public void Paint(SKCanvas canvas, SKColor[] colors)
    {
        using var blend = colors.Length > 1
            ? SKShader.CreateLinearGradient(new(Bounds.Left, 0), new(Bounds.Right, 0), colors, SKShaderTileMode.Clamp)
            : null;
        using var paint = new SKPaint { Color = colors[0], Shader = blend, IsAntialias = true };
        canvas.Save();
        foreach (var other in inFront) canvas.ClipPath(other, SKClipOperation.Difference, antialias: true);
        canvas.DrawPath(path, paint);
        canvas.Restore();
    }
}
