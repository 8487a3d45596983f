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
    const float StepLength = 0.03f;

    /// <summary>Cosine of 37 degrees. The outline gets a sharp corner where it bends by more than this angle.</summary>
    const float CornerCosine = 0.8f;

    /// <summary>Picture of the part's visible area in white, so that it can be tinted.</summary>
    public Art Art => field ??= ArtIn([SKColors.White]);

    public Vector2 Center => new(Bounds.MidX, -Bounds.MidY);

    SKRect Bounds { get; } = path.TightBounds;

    public bool Contains(Vector2 point) => path.Contains(point.X, -point.Y);

    /// <summary>Returns the visible pieces of the part's outline, each as a series of points.</summary>
    public IEnumerable<Vector2[]> VisibleOutlines()
    {
        var piece = new List<Vector2>();
        using var contour = new SKPathMeasure(path, forceClosed: true);
        do
        {
            var steps = (int)(contour.Length / StepLength) + 1;
            var previousDirection = Vector2.Zero;
            for (var step = 0; step <= steps; step++)
            {
                contour.GetPositionAndTangent(contour.Length * step / steps, out var canvasPoint, out var tangent);
                var point = new Vector2(canvasPoint.X, -canvasPoint.Y);
                var direction = new Vector2(tangent.X, -tangent.Y);
                var isHidden = inFront.Any(other => other.Contains(canvasPoint.X, canvasPoint.Y));
                if (!isHidden)
                {
                    var isPastCorner = piece.Count > 0 && Vector2.Dot(previousDirection, direction) < CornerCosine;
                    if (isPastCorner)
                    {
                        // This step would cut off the corner, so the corner is added to the outline.
                        var corner = FindCorner(piece[^1], previousDirection, point, direction);
                        piece.Add(corner);
                    }
                    piece.Add(point);
                }
                previousDirection = direction;

                // A piece ends where another part hides the outline, or at the end of the contour.
                var isPieceInterrupted = isHidden || step == steps;
                if (isPieceInterrupted && piece.Count > 0)
                {
                    yield return [.. piece];
                    piece.Clear();
                }
            }
        }
        while (contour.NextContour());
    }

    /// <summary>Returns the corner where two lines meet, each given by a point and a direction. The points are one step apart.</summary>
    static Vector2 FindCorner(Vector2 firstPoint, Vector2 firstDirection, Vector2 secondPoint, Vector2 secondDirection)
    {
        var distance = Vector2.Cross(secondPoint - firstPoint, secondDirection) / Vector2.Cross(firstDirection, secondDirection);
        var areParallel = !float.IsFinite(distance);
        if (areParallel) return firstPoint;
        // Lines that are nearly parallel could meet far outside the step.
        var distanceWithinStep = Math.Clamp(distance, 0, StepLength);
        return firstPoint + firstDirection * distanceWithinStep;
    }

    /// <summary>Returns a picture of the part's visible area in one colour, or with a gradient of several.</summary>
    public Art ArtIn(SKColor[] colors)
    {
        var longerSide = MathF.Max(Bounds.Width, Bounds.Height);
        return Art.Painted(Bounds.Width, Bounds.Height, DrawArea, pixels: (int)(longerSide * Detail) + 1);

        void DrawArea(SKCanvas canvas)
        {
            canvas.Translate(-Bounds.Left, -Bounds.Top);
            Paint(canvas, colors);
        }
    }

    public void Paint(SKCanvas canvas, SKColor[] colors)
    {
        using var gradient = colors.Length > 1
            ? SKShader.CreateLinearGradient(new(Bounds.Left, 0), new(Bounds.Right, 0), colors, SKShaderTileMode.Clamp)
            : null;
        using var paint = new SKPaint { Color = colors[0], Shader = gradient, IsAntialias = true };
        canvas.Save();
        foreach (var other in inFront) canvas.ClipPath(other, SKClipOperation.Difference, antialias: true);
        canvas.DrawPath(path, paint);
        canvas.Restore();
    }
}
