namespace Whale.Kit;

/// <summary>
/// Reads the direction in which the player steers with buttons, arrow keys or the pointer. For a <see cref="Joystick"/>, use
/// <see cref="Joystick.Direction"/>.
/// </summary>
public static class Steering
{
    /// <summary>
    /// Returns -1 while <paramref name="back"/> is held, 1 while <paramref name="forth"/> is held, and otherwise 0. If both are held, the
    /// button that was pressed last counts.
    /// </summary>
    public static float ByButtons(Button? back, Button? forth) => HeldSince(forth).CompareTo(HeldSince(back));

    /// <summary>
    /// Returns the direction in which the player steers an object, from -1 (left) to 1 (right). If neither button is held, the object moves
    /// towards the player's touch or mouse click.
    /// </summary>
    public static float Sideways(Entity entity, Button? left, Button? right)
    {
        var (direction, node) = (ByButtons(left, right), entity.ToNode());
        if (direction != 0 || !node.World.Pointer.IsHeldInWorld) return direction;
        return Math.Clamp(node.World.Pointer.ScreenToWorld(node.World.Input.PointerPosition).X - node.Position2D.X, -1, 1);
    }

    /// <summary>Returns the direction from an object to the player's touch or mouse click, with a length of at most 1.</summary>
    public static Vector2 ToPointer(Entity entity)
    {
        var node = entity.ToNode();
        if (!node.World.Input.IsPointerDown) return default;
        return Limit(node.World.Pointer.ScreenToWorld(node.World.Input.PointerPosition) - node.Position2D);
    }

    /// <summary>Moves an object of a 2D world back onto the screen if a part of it is outside.</summary>
    public static void KeepInView(this Entity entity)
    {
        var node = entity.ToNode();
        var (seen, look) = (VisibleArea.Screen(node.World), VisibleArea.Of(node));
        node.Position2D += Vector2.Max(seen.Min - look.Min, default) + Vector2.Min(seen.Max - look.Max, default);
    }

    /// <summary>Returns the direction of the pressed arrow keys, for games without buttons on the screen.</summary>
    public static Vector2 ArrowKeys(Input input) => new(
        (input.IsHeld(Key.Right) ? 1 : 0) - (input.IsHeld(Key.Left) ? 1 : 0),
        (input.IsHeld(Key.Up) ? 1 : 0) - (input.IsHeld(Key.Down) ? 1 : 0));

    /// <summary>Returns the direction from the eyes to the pointer, with a length of at most 1.</summary>
    public static Vector2 Gaze(Entity eyes)
    {
        const float far = 200;
        var node = eyes.ToNode();
        return Limit((node.World.Input.PointerPosition - node.World.Pointer.ScreenPositionOf(node)) / far);
    }

    internal static Vector2 Limit(Vector2 direction) => direction.LengthSquared() > 1 ? Vector2.Normalize(direction) : direction;

    /// <summary>Returns the frame in which a button was pressed, or -1 if released.</summary>
    static int HeldSince(Button? button) =>
        button && (button.IsPressed || button.PressFrame == button.World.Time.Frame) ? button.PressFrame : -1;
}
