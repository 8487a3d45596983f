namespace Whale.Engine;

/// <summary>A straight line that starts at a point. The direction has length 1.</summary>
public readonly record struct Ray(Vector3 From, Vector3 Direction)
{
    public Vector3 At(float distance) => From + Direction * distance;

    /// <summary>Returns the distance at which the ray meets a node's plane z = 0, or null if the two are parallel.</summary>
    public float? DistanceToPlaneOf(Node node)
    {
        var worldToNode = node.WorldToLocal;
        var startZ = Vector3.Transform(From, worldToNode).Z;
        var zPerDistance = Vector3.TransformNormal(Direction, worldToNode).Z;
        var isParallel = zPerDistance == 0;
        return isParallel ? null : -startZ / zPerDistance;
    }
}
