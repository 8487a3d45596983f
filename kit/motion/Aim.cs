namespace Whale.Kit;

/// <summary>
/// Chooses the object nearest to the finger in a 2D world. The choice lasts until the object is gone or the player touches another
/// position, even if the finger is lifted.
/// </summary>
public sealed class Aim : Component
{
    /// <summary>Seconds for which the finger has to stay on an object until <see cref="IsSure"/> is true.</summary>
    const float Rest = 0.4f;

    Node? target;
    double since;

    /// <summary>Position of the finger when it chose.</summary>
    Vector2 touch;

    /// <summary>Largest distance between the finger and an object that it chooses, in units.</summary>
    public required float Reach { get; init; }

    /// <summary>Whether the same object has been chosen for long enough, so that the game may shoot.</summary>
    public bool IsSure => target && Time.Now - since > Rest;

    /// <summary>
    /// Returns the position of the chosen object, or that of the finger if no object is near. Returns null if the finger is lifted and
    /// nothing is chosen.
    /// </summary>
    public Vector2? At(IEnumerable<Component> components)
    {
        if (!World.Pointer.IsTouching) return target ? target.Position2D : null;
        var finger = World.Pointer.ToWorld(Input.Pointer);
        if (!World.Pointer.HasTouched && target && Vector2.Distance(finger, touch) < Reach / 2) return target.Position2D;
        touch = finger;
        var nearest = components.Select(component => component.Node).Where(node => DistanceTo(node) <= Reach).MinBy(DistanceTo);
        if (nearest != target) (target, since) = (nearest, Time.Now);
        return target ? target.Position2D : finger;

        float DistanceTo(Node node) => Vector2.Distance(node.Position2D, finger);
    }

    /// <summary>Clears the choice, for example when the player begins to steer with buttons.</summary>
    public void Forget() => target = null;
}
