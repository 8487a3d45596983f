namespace Whale.Kit;

/// <summary>A finger on a flat world, which means the thing beside it. Once it has rested there for a moment, the game may shoot.</summary>
public sealed class Aim : Component
{
    /// <summary>Seconds.</summary>
    const float Rest = 0.4f;

    Node? target;
    double since;

    /// <summary>How far beside a thing a finger still means it.</summary>
    public required float Reach { get; init; }

    /// <summary>Whether the finger has rested on one thing for long enough.</summary>
    public bool IsSure => target && Time.Now - since > Rest;

    /// <summary>Where the finger points: at the nearest of some things, or beside them all. Nothing, while none is on the world.</summary>
    public Vector2? At(IEnumerable<Component> things)
    {
        if (World.Pointer.IsOverInterface) target = null;
        if (World.Pointer.IsOverInterface || !Input.IsPointerDown) return null;
        var finger = World.Pointer.ToWorld(Input.Pointer);
        var nearest = things.Select(thing => thing.Node).Where(thing => DistanceTo(thing) <= Reach).MinBy(DistanceTo);
        if (nearest != target) (target, since) = (nearest, Time.Now);
        return target ? target.Position2D : finger;

        float DistanceTo(Node thing) => Vector2.Distance(thing.Position2D, finger);
    }
}
