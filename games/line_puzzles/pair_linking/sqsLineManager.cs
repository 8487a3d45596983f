namespace Whale.LinePuzzles.PairLinking;

/// <summary>The path that the child draws. It gets shorter as the animal runs along it.</summary>
/// <param name="color">Colour of the path while no animal stands on it.</param>
public sealed class sqsLineManager(float width, Color color) : Component
{
    /// <summary>Distance that the finger has to move before the path gets a new point.</summary>
    const float MinPointDistance = 0.1f;

    readonly Line line = new() { Width = width, Order = 0 };

    /// <summary>Whether an animal stands on the path, which is then red.</summary>
    public bool IsBlocked
    {
        get;
        set
        {
            field = value;
            line.Colors = [value ? Theme.Red : color];
        }
    }

    protected override void OnCreate() => Node.Add(line);

    public void StartDrawing(Vector2 start)
    {
        StopDrawing();
        IsBlocked = false;
        line.Points.Add(start);
    }

    public void UpdateDrawing(Vector2 point)
    {
        if (Vector2.Distance(line.Points[^1], point) > MinPointDistance) line.Points.Add(point);
    }

    /// <summary>Removes the whole path. An animal that runs along it has to stop first.</summary>
    public void StopDrawing() => line.Points.Clear();

    /// <summary>Returns whether the path comes closer to a position than this distance.</summary>
    public bool Passes(Vector2 position, float distance)
    {
        for (var i = 1; i < line.Points.Count; i++)
        {
            var start = line.Points[i - 1];
            var offset = line.Points[i] - start;
            // Finds the nearest point on this part of the path.
            var fraction = Math.Clamp(Vector2.Dot(position - start, offset) / offset.LengthSquared(), 0, 1);
            var nearestPoint = start + offset * fraction;
            if (Vector2.Distance(position, nearestPoint) < distance) return true;
        }
        return false;
    }

    /// <summary>Removes the first part of the path, up to this distance, and returns the new starting point.</summary>
    public Vector2 UpdateLineProgress(float distance)
    {
        var points = line.Points;
        while (points.Count > 1)
        {
            var length = Vector2.Distance(points[0], points[1]);
            if (length > distance)
            {
                points[0] += Vector2.Normalize(points[1] - points[0]) * distance;
                break;
            }
            distance -= length;
            points.RemoveAt(0);
        }
        return points[0];
    }
}
