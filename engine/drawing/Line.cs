using System.Runtime.InteropServices;
using SkiaSharp;

namespace Whale.Engine;

/// <summary>A line through points in the node's local space.</summary>
public sealed class Line : Stroke
{
    /// <summary>A point is skipped if it is within this many pixels of a straight line between its neighbours.</summary>
    const float Unseen = 0.2f;

    readonly List<LinePoint> shown = [];
    float lastFraction;

    /// <summary>Points can be added, moved and removed at any time. Two lines can share the list, such as a line and its outline.</summary>
    public List<Vector2> Points { get; init; } = [];

    /// <summary>Whether the line has round ends. If so, a line with a single point is drawn as a dot.</summary>
    public bool IsRound { get; set; } = true;

    /// <summary>Texture that repeats along the line.</summary>
    public Art? Texture { get; set; }

    protected internal override void Draw(Painter painter)
    {
        if (Points.Count == 0) return;
        FindShown(painter.PixelsPerUnit);
        painter.Line(CollectionsMarshal.AsSpan(shown), IsRound, texture: Texture);
    }

    /// <summary>Draws the line on a Skia canvas. Negates y, because y points down on the canvas.</summary>
    public void Paint(SKCanvas canvas)
    {
        if (Points.Count == 0) return;
        var scale = canvas.TotalMatrix.ScaleX;
        FindShown(scale);
        if (Texture == null && EndWidth == null && Colors.Length == 1)
        {
            PaintEven(canvas);
            return;
        }
        var softEdge = Texture == null ? 1 / scale : 0;
        foreach (ref var point in CollectionsMarshal.AsSpan(shown))
            point = point with { Position = point.Position * new Vector3(1, -1, 1), Width = point.Width + softEdge };
        new SkiaLine(shown, IsRound, Texture).Paint(canvas);
    }

    /// <summary>Fast path for the usual line: one width, one colour, no texture.</summary>
    void PaintEven(SKCanvas canvas)
    {
        using var builder = new SKPathBuilder();
        builder.AddPoly([.. shown.Select(point => new SKPoint(point.Position.X, -point.Position.Y))], close: false);
        using var path = builder.Detach();
        using var paint = new SKPaint
        {
            ColorF = new(Colors[0].R, Colors[0].G, Colors[0].B, Colors[0].A),
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = Width,
            StrokeCap = IsRound ? SKStrokeCap.Round : SKStrokeCap.Butt,
            StrokeJoin = SKStrokeJoin.Round,
        };
        canvas.DrawPath(path, paint);
    }

    /// <summary>Collects the points to draw. Skips points on almost straight parts of the line.</summary>
    /// <param name="scale">Pixels per unit.</param>
    void FindShown(float scale)
    {
        shown.Clear();
        var length = 0f;
        for (var i = 1; i < Points.Count; i++) length += Vector2.Distance(Points[i - 1], Points[i]);

        Add(Points[0], 0);
        var (start, heading, reach, distance) = (Points[0], Vector2.Zero, 0f, 0f);
        for (var i = 1; i < Points.Count; i++)
        {
            distance += Vector2.Distance(Points[i - 1], Points[i]);
            if (i + 1 < Points.Count && GoesStraightOn(Points[i] - start, Points[i + 1] - start)) continue;
            Add(Points[i], distance / MathF.Max(length, 1e-9f));
            (start, heading, reach) = (Points[i], Vector2.Zero, 0);
        }

        bool GoesStraightOn(Vector2 here, Vector2 next)
        {
            if (heading == Vector2.Zero && here.Length() * scale < 0.5f) return true;
            if (heading == Vector2.Zero) (heading, reach) = (Vector2.Normalize(here), here.Length());
            var (forward, aside) = (Vector2.Dot(next, heading), MathF.Abs(next.X * heading.Y - next.Y * heading.X));
            if (forward < reach || aside * scale > Unseen) return false;
            reach = forward;
            return true;
        }
    }

    void Add(Vector2 point, float fraction)
    {
        var position = new Vector3(point, 0);
        if (shown.Count > 0)
        {
            var (last, sections) = (shown[^1].Position, Colors.Length - 1);
            // Add extra points, so that a gradient with more than two colours shows all of them.
            for (var section = MathF.Floor(lastFraction * sections) + 1; section / sections < fraction; section++)
            {
                var change = section / sections;
                shown.Add(Point(Vector3.Lerp(last, position, (change - lastFraction) / (fraction - lastFraction)), change));
            }
        }
        shown.Add(Point(position, fraction));
        lastFraction = fraction;
    }
}
