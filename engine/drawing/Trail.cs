namespace Whale.Engine;

/// <summary>Draws a trail behind a moving node. By default, the oldest part of the trail is the faintest.</summary>
public sealed class Trail : Stroke
{
    readonly List<(Vector3 Position, double Time)> path = [];
    LinePoint[] shown = [];

    /// <summary>Creates a white trail that fades out. Other objects are drawn over it by default.</summary>
    public Trail() => (Order, Width, EndWidth, Colors) = (-1, 0.4f, 0, [Color.White, Color.White.WithAlpha(0)]);

    /// <summary>Length of the trail, in seconds.</summary>
    public float Seconds { get; set; } = 0.4f;

    /// <summary>Whether the trail still follows the node. If not, it gets shorter until it is gone.</summary>
    public bool IsEmitting { get; set; } = true;

    /// <summary>Whether the trail lies in the node's plane instead of facing the viewer. This suits a trail on the ground.</summary>
    public bool IsFlat { get; set; }

    /// <summary>Removes the trail so far. Call this when the node jumps to another position.</summary>
    public void Clear() => path.Clear();

    protected internal override void OnLateUpdate()
    {
        // Keep one point beyond the visible end of the trail, so that the end moves smoothly instead of jumping.
        var old = 0;
        while (old + 1 < path.Count && path[old + 1].Time < Time.Now - Seconds) old++;
        path.RemoveRange(0, old);
        if (!IsEmitting) return;
        if (path.Count > 1 && Vector3.Distance(path[^2].Position, Node.Position) < Width / 8) path.RemoveAt(path.Count - 1);
        path.Add((Node.Position, Time.Now));
    }

    protected internal override void Draw(Painter painter)
    {
        if (shown.Length < path.Count) shown = new LinePoint[path.Capacity];
        var (toNode, end, count) = (Node.WorldToLocalWithEffects, Time.Now - Seconds, 0);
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
