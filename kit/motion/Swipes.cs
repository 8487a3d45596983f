namespace Whale.Kit;

/// <summary>
/// Reports each swipe and each press of an arrow key as a direction: (-1, 0) is left. A swipe is reported as soon as it is long enough. The
/// player can then swipe in another direction without lifting the finger.
/// </summary>
public sealed class Swipes : Component
{
    static readonly (Key Key, Vector2 Direction)[] Arrows =
        [(Key.Left, -Vector2.UnitX), (Key.Right, Vector2.UnitX), (Key.Up, Vector2.UnitY), (Key.Down, -Vector2.UnitY)];

    Vector2 start, last;
    bool isTouching;

    /// <summary>Shortest distance that counts as a swipe, in screen points.</summary>
    public float MinLength { get; set; } = 50;

    public Signal<Vector2> Swiped { get; } = new();

    protected override void OnUpdate()
    {
        foreach (var (key, direction) in Arrows)
            if (Input.WasPressed(key)) Swiped.Raise(direction);
        if (World.Pointer.WasPressedInWorld) (isTouching, start, last) = (true, Input.PointerPosition, default);
        if (!isTouching) return;
        Follow(0, Vector2.UnitX);
        Follow(1, Vector2.UnitY);
        isTouching = Input.IsPointerDown;
    }

    void Follow(int axis, Vector2 unit)
    {
        var offset = Input.PointerPosition[axis] - start[axis];
        var isNew = MathF.Sign(offset) != last[axis];
        if (isNew && MathF.Abs(offset) <= MinLength) return;
        (start[axis], last[axis]) = (Input.PointerPosition[axis], MathF.Sign(offset));
        if (isNew) Swiped.Raise(unit * MathF.Sign(offset));
    }
}
