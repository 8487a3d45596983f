namespace Whale.Engine;

/// <summary>The way that a thing came in the last moments. Unless it gets other colours, it fades towards its end.</summary>
public sealed class Trail : Stroke
{
    readonly List<(Vector3 Position, double Time)> path = [];
    LinePoint[] shown = [];

    /// <summary>It lies behind the thing.</summary>
    public Trail() => (Order, Width, EndWidth, Colors) = (-1, 0.4f, 0, [Color.White, Color.White.WithAlpha(0)]);

    /// <summary>How old its end is.</summary>
    public float Seconds { get; set; } = 0.4f;

    /// <summary>Whether it goes on; if not, what there is of it passes away.</summary>
    public bool IsGrowing { get; set; } = true;

    /// <summary>Whether it lies in the plane of its node, such as on the ground, instead of facing the viewer.</summary>
    public bool IsFlat { get; set; }

    /// <summary>Forgets the way, for a thing that jumps to another place.</summary>
    public void Clear() => path.Clear();

    protected internal override void OnLateUpdate()
    {
        // One point beyond the end stays, so that the end moves on evenly.
        var old = 0;
        while (old + 1 < path.Count && path[old + 1].Time < Time.Now - Seconds) old++;
        path.RemoveRange(0, old);
        if (!IsGrowing) return;
        if (path.Count > 1 && Vector3.Distance(path[^2].Position, Node.Position) < Width / 8) path.RemoveAt(path.Count - 1);
        path.Add((Node.Position, Time.Now));
    }

    protected internal override void Draw(Painter painter)
    {
        if (shown.Length < path.Count) shown = new LinePoint[path.Capacity];
        var (toNode, end, count) = (Node.SeenFromWorld, Time.Now - Seconds, 0);
        for (var i = path.Count - 1; i >= 0; i--)
        {
            var (position, time) = path[i];
            if (time < end)
            {
                if (count == 0) break;
                var (newer, newerTime) = path[i + 1];
                position = Vector3.Lerp(position, newer, (float)((end - time) / (newerTime - time)));
            }
            shown[count++] = Point(Vector3.Transform(position, toNode), MathF.Min(1, (float)((Time.Now - time) / Seconds)));
        }
        var isMoving = count > 1 && Vector3.Distance(shown[0].Position, shown[count - 1].Position) > 0.001f;
        if (isMoving) painter.Line(shown.AsSpan(0, count), isRound: true, IsFlat);
    }
}
