using System.Numerics;

namespace Whale.Engine;

/// <summary>A line through points that are given in its node's own units.</summary>
public sealed class Line : Stroke
{
    LinePoint[] shown = [];

    /// <summary>They can be added, moved and taken away at any time.</summary>
    public List<Vector2> Points { get; } = [];

    /// <summary>Whether it ends in half a disc, so that a single point is a dot.</summary>
    public bool IsRound { get; set; } = true;

    protected internal override void Draw(Painter painter)
    {
        if (shown.Length < Points.Count) shown = new LinePoint[Points.Capacity];
        var length = 0f;
        for (var i = 1; i < Points.Count; i++) length += Vector2.Distance(Points[i - 1], Points[i]);
        var way = 0f;
        for (var i = 0; i < Points.Count; i++)
        {
            if (i > 0) way += Vector2.Distance(Points[i - 1], Points[i]);
            shown[i] = Point(new(Points[i], 0), length > 0 ? MathF.Min(1, way / length) : 0);
        }
        painter.Line(shown.AsSpan(0, Points.Count), IsRound);
    }
}
