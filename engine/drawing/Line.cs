using System.Numerics;
using System.Runtime.InteropServices;

namespace Whale.Engine;

/// <summary>A line through points that are given in its node's own units.</summary>
public sealed class Line : Stroke
{
    /// <summary>In pixels: what is no further from a straight way needs no point of its own.</summary>
    const float Unseen = 0.2f;

    readonly List<LinePoint> shown = [];
    float lastShare;

    /// <summary>They can be added, moved and taken away at any time.</summary>
    public List<Vector2> Points { get; } = [];

    /// <summary>Whether it ends in half a disc, so that a single point is a dot.</summary>
    public bool IsRound { get; set; } = true;

    protected internal override void Draw(Painter painter)
    {
        if (Points.Count == 0) return;
        shown.Clear();
        var length = 0f;
        for (var i = 1; i < Points.Count; i++) length += Vector2.Distance(Points[i - 1], Points[i]);

        Add(Points[0], 0);
        var (start, heading, reach, way) = (Points[0], Vector2.Zero, 0f, 0f);
        for (var i = 1; i < Points.Count; i++)
        {
            way += Vector2.Distance(Points[i - 1], Points[i]);
            if (i + 1 < Points.Count && GoesStraightOn(Points[i] - start, Points[i + 1] - start)) continue;
            Add(Points[i], way / MathF.Max(length, 1e-9f));
            (start, heading, reach) = (Points[i], Vector2.Zero, 0);
        }
        painter.Line(CollectionsMarshal.AsSpan(shown), IsRound);

        bool GoesStraightOn(Vector2 here, Vector2 next)
        {
            if (heading == Vector2.Zero && here.Length() * painter.Scale < 0.5f) return true;
            if (heading == Vector2.Zero) (heading, reach) = (Vector2.Normalize(here), here.Length());
            var (forward, aside) = (Vector2.Dot(next, heading), MathF.Abs(next.X * heading.Y - next.Y * heading.X));
            if (forward < reach || aside * painter.Scale > Unseen) return false;
            reach = forward;
            return true;
        }
    }

    /// <summary>Adds a point, and before it those where one colour has become the next.</summary>
    void Add(Vector2 point, float share)
    {
        var place = new Vector3(point, 0);
        if (shown.Count > 0)
        {
            var (last, sections) = (shown[^1].Place, Colors.Length - 1);
            for (var section = MathF.Floor(lastShare * sections) + 1; section / sections < share; section++)
            {
                var change = section / sections;
                shown.Add(Point(Vector3.Lerp(last, place, (change - lastShare) / (share - lastShare)), change));
            }
        }
        shown.Add(Point(place, share));
        lastShare = share;
    }
}
