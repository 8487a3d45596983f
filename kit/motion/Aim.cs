namespace Whale.Kit;

/// <summary>
/// A finger on a flat world, which means the thing beside it: wherever this moves, and after a tap too, until it is gone or another place is
/// touched. After a moment the game may shoot.
/// </summary>
public sealed class Aim : Component
{
    /// <summary>Seconds.</summary>
    const float Rest = 0.4f;

    Node? target;
    double since;

    /// <summary>Where the finger was when it chose.</summary>
    Vector2 touch;

    /// <summary>How far beside a thing a finger still means it.</summary>
    public required float Reach { get; init; }

    /// <summary>Whether it has meant one thing for long enough.</summary>
    public bool IsSure => target && Time.Now - since > Rest;

    /// <summary>Where the finger points: at the nearest of some things, or beside them all. Nothing, where it was lifted from none.</summary>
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

    /// <summary>The player steers in another way.</summary>
    public void Forget() => target = null;
}
