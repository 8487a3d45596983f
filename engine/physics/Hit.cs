namespace Whale.Engine;

/// <summary>Where a ray meets a collider.</summary>
/// <param name="Normal">Points away from the surface, towards where the ray came from.</param>
public readonly record struct Hit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance)
{
    public Node Node => Collider.Node;
}
