namespace Whale.Kit;

/// <summary>
/// Selects the object nearest to the pointer in a 2D world. The object stays selected until it is destroyed or the player touches another
/// position.
/// </summary>
public sealed class Aim : Component
{
    /// <summary>An object must stay selected for this many seconds before <see cref="IsLockedOn"/> becomes true.</summary>
    const float Rest = 0.4f;

    Node? target;
    double since;

    /// <summary>Position of the pointer at the last selection, in world units.</summary>
    Vector2 touch;

    /// <summary>Largest distance at which the pointer selects an object, in world units.</summary>
    public required float MaxDistance { get; init; }

    /// <summary>Whether the same object has been selected for long enough for the game to shoot at it.</summary>
    public bool IsLockedOn => target && Time.Now - since > Rest;

    /// <summary>Selects the object nearest to the position that the player touches, and returns where to aim.</summary>
    public Vector2? SelectNearest(IEnumerable<Component> components)
    {
        if (!World.Pointer.IsHeldInWorld) return target ? target.Position2D : null;
        var finger = World.Pointer.ScreenToWorld(Input.PointerPosition);
        if (!World.Pointer.WasPressedInWorld && target && Vector2.Distance(finger, touch) < MaxDistance / 2) return target.Position2D;
        touch = finger;
        var nearest = components.Select(component => component.Node).Where(node => DistanceTo(node) <= MaxDistance).MinBy(DistanceTo);
        if (nearest != target) (target, since) = (nearest, Time.Now);
        return target ? target.Position2D : finger;

        float DistanceTo(Node node) => Vector2.Distance(node.Position2D, finger);
    }

    /// <summary>Deselects the object, for example when the player begins to steer with buttons.</summary>
    public void Deselect() => target = null;
}
