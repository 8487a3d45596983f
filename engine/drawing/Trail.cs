namespace Whale.Engine;

/// <summary>Draws a trail behind a moving node. By default, the oldest part of the trail is the faintest.</summary>
public sealed class Trail : Stroke
{
    /// <summary>Minimum distance between two points of the trail, in widths of the trail.</summary>
    const float MinPointDistanceInWidths = 1 / 8f;

    /// <summary>Positions of the node in the world, with the times at which it was there. The newest one is the last.</summary>
    readonly List<(Vector3 Position, double Time)> path = [];

    /// <summary>Buffer for the points to draw, which is reused in each frame.</summary>
    LinePoint[] drawnPoints = [];

    /// <summary>Creates a white trail that fades out. Other objects are drawn over it by default.</summary>
    public Trail()
    {
        Order = -1;
        Width = 0.4f;
        EndWidth = 0;
        Colors = [Color.White, Color.White.WithAlpha(0)];
    }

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
        var outdatedCount = 0;
        while (outdatedCount + 1 < path.Count && path[outdatedCount + 1].Time < Time.Now - Seconds) outdatedCount++;
        path.RemoveRange(0, outdatedCount);
        if (!IsEmitting) return;

        // The last point is always at the node. It is replaced, not kept, while it is close to the point before it. Otherwise, a slow node
        // would leave too many points.
        var minPointDistance = Width * MinPointDistanceInWidths;
        var isCloseToPointBefore = path.Count > 1 && Vector3.Distance(path[^2].Position, Node.Position) < minPointDistance;
        if (isCloseToPointBefore) path.RemoveAt(path.Count - 1);
        path.Add((Node.Position, Time.Now));
    }

    protected internal override void Draw(Painter painter)
    {
        // The capacity has room for further points, so the buffer is rarely replaced.
        if (drawnPoints.Length < path.Count) drawnPoints = new LinePoint[path.Capacity];
        var worldToLocal = Node.WorldToLocalAsDrawn;
        var endTime = Time.Now - Seconds;
        var count = 0;
        for (var i = path.Count - 1; i >= 0; i--)
        {
            var (position, time) = path[i];
            var isBeyondEnd = time < endTime;
            if (isBeyondEnd)
            {
                if (count == 0) break; // Even the newest point is too old, so the trail is gone.
                // Ends the trail between this point and the next newer one. OnLateUpdate() has removed all older points.
                var (newerPosition, newerTime) = path[i + 1];
                position = Vector3.Lerp(position, newerPosition, (float)((endTime - time) / (newerTime - time)));
            }
            var fraction = MathF.Min(1, (float)((Time.Now - time) / Seconds));
            drawnPoints[count] = PointAt(Vector3.Transform(position, worldToLocal), fraction);
            count++;
        }

        // Without a length, the trail's round ends would be a dot.
        var hasLength = count > 1 && Vector3.Distance(drawnPoints[0].Position, drawnPoints[count - 1].Position) > 0.001f;
        if (hasLength) painter.Line(drawnPoints.AsSpan(0, count), isRound: true, IsFlat);
    }
}
