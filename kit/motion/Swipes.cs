namespace Whale.Kit;

/// <summary>
/// Reports each swipe and each press of an arrow key as a direction: (-1, 0) is left. A swipe is reported as soon as it is long enough. The
/// player can then swipe in another direction without lifting the finger.
/// </summary>
public sealed class Swipes : Component
{
    /// <summary>Shortest distance that counts as a swipe, in screen points.</summary>
    const float MinLength = 50;

    static readonly (Key Key, Vector2 Direction)[] Arrows =
        [(Key.Left, -Vector2.UnitX), (Key.Right, Vector2.UnitX), (Key.Up, Vector2.UnitY), (Key.Down, -Vector2.UnitY)];

    /// <summary>Position at which the current swipe began, in screen points.</summary>
    Vector2 start;

    /// <summary>Sign of the last reported swipe on each axis, or 0 after a new touch.</summary>
    Vector2 reportedSigns;

    bool isTouching;

    public Signal<Vector2> Swiped { get; } = new();

    protected override void OnUpdate()
    {
        foreach (var (key, direction) in Arrows)
        {
            if (Input.WasPressed(key)) Swiped.Raise(direction);
        }

        if (World.Pointer.WasPressedInWorld)
        {
            isTouching = true;
            start = Input.PointerPosition;
            reportedSigns = default;
        }
        if (!isTouching) return;
        FollowFinger(axis: 0, Vector2.UnitX);
        FollowFinger(axis: 1, Vector2.UnitY);
        isTouching = Input.IsPointerHeld;
    }

    void FollowFinger(int axis, Vector2 unit)
    {
        var offset = Input.PointerPosition[axis] - start[axis];
        var sign = MathF.Sign(offset);
        var hasSameDirection = sign == reportedSigns[axis]; // also true before the finger has moved
        if (hasSameDirection)
        {
            // The start moves along with the finger, so that turning back counts from the farthest point.
            start[axis] = Input.PointerPosition[axis];
            return;
        }

        var isTooShort = MathF.Abs(offset) <= MinLength;
        if (isTooShort) return;
        start[axis] = Input.PointerPosition[axis];
        reportedSigns[axis] = sign;
        Swiped.Raise(unit * sign);
    }
}
