namespace Whale.LinePuzzles.PairLinking;

/// <summary>The path that the child draws. It gets shorter as the animal runs along it.</summary>
public sealed class sqsLineManager : Component
{
    /// <summary>Distance that the finger has to move before the path gets a new point.</summary>
    const float ShortestStep = 0.1f;

    static readonly Color Free = Theme.Purple, Blocked = Theme.Red;

    readonly Line line = new() { Width = 0.3f, Order = 0 };

    protected override void OnCreate() => Node.Add(line);

    public void StartDrawing(Vector2 point)
    {
        StopDrawing();
        line.Colors = [Free];
        line.Points.Add(point);
    }

    public void UpdateDrawing(Vector2 point)
    {
        if (Vector2.Distance(line.Points[^1], point) > ShortestStep) line.Points.Add(point);
    }

    public void StopDrawing() => line.Points.Clear();

    /// <summary>Shows the path in red while an animal blocks it. Returns true if the path has just become blocked.</summary>
    public bool Warn(bool isBlocked)
    {
        var isNew = isBlocked && line.Colors[0] == Free;
        line.Colors = [isBlocked ? Blocked : Free];
        return isNew;
    }

    public bool Passes(Vector2 position, float distance)
    {
        for (var i = 1; i < line.Points.Count; i++)
        {
            var (from, direction) = (line.Points[i - 1], line.Points[i] - line.Points[i - 1]);
            var fraction = Math.Clamp(Vector2.Dot(position - from, direction) / direction.LengthSquared(), 0, 1);
            if (Vector2.Distance(position, from + direction * fraction) < distance) return true;
        }
        return false;
    }

    /// <summary>Removes the first part of the path, up to this distance, and returns the new starting point.</summary>
    public Vector2 UpdateLineProgress(float distance)
    {
        while (line.Points.Count > 1 && Vector2.Distance(line.Points[0], line.Points[1]) is var length && length <= distance)
        {
            distance -= length;
            line.Points.RemoveAt(0);
        }
        if (line.Points.Count > 1) line.Points[0] += Vector2.Normalize(line.Points[1] - line.Points[0]) * distance;
        return line.Points[0];
    }
}
