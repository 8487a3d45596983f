namespace Whale.Engine;

/// <summary>Two colliders that touch, as seen by the component that is notified.</summary>
/// <param name="OwnCollider">The collider of the notified component.</param>
/// <param name="Other">The collider that it touches.</param>
/// <param name="Point">The first point at which they touch.</param>
/// <param name="Normal">Points from the other collider to this one: up for something that lands on a floor.</param>
/// <param name="IsSolid">False if one of the two is a trigger.</param>
/// <param name="Impulse">Impulse with which they pushed each other in this step; 0 if neither body is dynamic.</param>
public readonly record struct Contact(Collider OwnCollider, Collider Other, Vector3 Point, Vector3 Normal, bool IsSolid, float Impulse)
{
    /// <summary>The node of the other collider.</summary>
    public Node OtherNode => Other.Node;
}
