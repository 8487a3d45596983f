namespace Whale.Kit;

/// <summary>
/// Selects the object nearest to the pointer in a 2D world. The object stays selected until it is destroyed or the player touches another
/// position.
/// </summary>
public sealed class Aim : Component
{
    /// <summary>An object must stay selected for this many seconds before <see cref="IsLockedOn"/> becomes true.</summary>
    const float SecondsUntilLocked = 0.4f;

    Node? target;

    /// <summary>Time at which the target was selected.</summary>
    double selectionTime;

    /// <summary>Position of the pointer at the last selection, in world units.</summary>
    Vector2 selectionPosition;

    /// <summary>Largest distance at which the pointer selects an object, in world units.</summary>
    public required float MaxDistance { get; init; }

    /// <summary>Whether the same object has been selected for long enough for the game to shoot at it.</summary>
    public bool IsLockedOn => target && Time.Now - selectionTime > SecondsUntilLocked;

    /// <summary>
    /// Selects the object nearest to the position that the player touches, and returns the object's position. If no object is near enough,
    /// returns the touched position. Returns null if nothing is selected and the player doesn't touch the world.
    /// </summary>
    public Vector2? AimAtNearest(IEnumerable<Component> components)
    {
        if (!World.Pointer.IsHeldInWorld) return target ? target.Position2D : null;
        var fingerPosition = World.Pointer.PositionInWorld;

        // The target stays selected while the finger is near the position where it selected the target, even if the target moves away.
        var distanceSinceSelection = Vector2.Distance(fingerPosition, selectionPosition);
        var isFingerNear = distanceSinceSelection < MaxDistance / 2;
        if (target && isFingerNear && !World.Pointer.WasPressedInWorld) return target.Position2D;

        selectionPosition = fingerPosition;
        var nodesInReach = components.Select(component => component.Node).Where(node => DistanceTo(node) <= MaxDistance);
        var nearest = nodesInReach.MinBy(DistanceTo);
        if (nearest != target)
        {
            target = nearest;
            selectionTime = Time.Now;
        }
        return target ? target.Position2D : fingerPosition;

        float DistanceTo(Node node) => Vector2.Distance(node.Position2D, fingerPosition);
    }

    /// <summary>Deselects the object, for example when the player begins to steer with buttons.</summary>
    public void Deselect() => target = null;
}
