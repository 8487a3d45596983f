namespace Whale.Engine;

/// <summary>A straight line that starts at a point. The direction has length 1.</summary>
public readonly record struct Ray(Vector3 From, Vector3 Direction)
{
    public Vector3 At(float distance) => From + Direction * distance;

    /// <summary>Returns the distance at which the ray meets a node's plane z = 0, or null if the two are parallel.</summary>
    public float? DistanceTo(Node plane)
    {
        var fromWorld = plane.WorldToLocal;
        var rise = Vector3.TransformNormal(Direction, fromWorld).Z;
        return rise == 0 ? null : -Vector3.Transform(From, fromWorld).Z / rise;
    }
}
