namespace Whale.Engine;

/// <summary>Two colliders that touch, as the receiver of the notice sees it.</summary>
/// <param name="Mine">The receiver's collider.</param>
/// <param name="Other">The collider that it touches.</param>
/// <param name="Point">Where they touch first.</param>
/// <param name="Normal">Points from the other one to the receiver: up for something that lands on a floor.</param>
/// <param name="IsSolid">False when one of the two is a trigger, which notices and never pushes.</param>
/// <param name="Impulse">How hard they pushed each other in this step; 0 where neither moves freely.</param>
public readonly record struct Contact(Collider Mine, Collider Other, Vector3 Point, Vector3 Normal, bool IsSolid, float Impulse)
{
    /// <summary>The node that carries the touched collider.</summary>
    public Node Node => Other.Node;
}
