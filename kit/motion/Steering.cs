namespace Whale.Kit;

/// <summary>
/// Reads the direction in which the player steers, from -1 to 1. For a <see cref="Joystick"/>, use <see cref="Joystick.Direction"/>.
/// </summary>
public static class Steering
{
    /// <summary>
    /// Returns -1 while the first button is held, and 1 while the second is. If both are held, the one pressed last counts.
    /// </summary>
    public static float Between(Button? back, Button? forth) => HeldSince(forth).CompareTo(HeldSince(back));

    /// <summary>Steers an object that moves to the left and right. It obeys its buttons, or else moves towards the finger.</summary>
    public static float Sideways(Entity entity, Button? left, Button? right)
    {
        var (direction, node) = (Between(left, right), entity.ToNode());
        if (direction != 0 || !node.World.Pointer.IsTouching) return direction;
        return Math.Clamp(node.World.Pointer.ToWorld(node.World.Input.Pointer).X - node.Position2D.X, -1, 1);
    }

    /// <summary>
    /// Returns the direction from an object to the pressed pointer. Its length is 1, and less within the last unit, so that the object
    /// stops there.
    /// </summary>
    public static Vector2 ToPointer(Entity entity)
    {
        var node = entity.ToNode();
        if (!node.World.Input.IsPointerDown) return default;
        return Limit(node.World.Pointer.ToWorld(node.World.Input.Pointer) - node.Position2D);
    }

    /// <summary>Moves an object of a 2D world back until all of it is on the screen.</summary>
    public static void KeepInView(this Entity entity)
    {
        var node = entity.ToNode();
        var (seen, look) = (VisibleArea.Screen(node.World), VisibleArea.Of(node));
        node.Position2D += Vector2.Max(seen.Min - look.Min, default) + Vector2.Min(seen.Max - look.Max, default);
    }

    /// <summary>Returns the direction of the arrow keys, for games without buttons on the screen.</summary>
    public static Vector2 Arrows(Input input) => new(
        (input.IsHeld(Key.Right) ? 1 : 0) - (input.IsHeld(Key.Left) ? 1 : 0),
        (input.IsHeld(Key.Up) ? 1 : 0) - (input.IsHeld(Key.Down) ? 1 : 0));

    /// <summary>
    /// Returns the direction in which eyes look to follow the pointer, pressed or not. Its length is 1, and less when the pointer is near.
    /// </summary>
    public static Vector2 Gaze(Entity eyes)
    {
        const float far = 200;
        var node = eyes.ToNode();
        return Limit((node.World.Input.Pointer - node.World.Pointer.OnScreen(node)) / far);
    }

    internal static Vector2 Limit(Vector2 direction) => direction.LengthSquared() > 1 ? Vector2.Normalize(direction) : direction;

    /// <summary>
    /// Returns the frame in which a held button was pressed, or -1. A press that ends within its frame still counts for that frame.
    /// </summary>
    static int HeldSince(Button? button) =>
        button && (button.IsPressed || button.PressFrame == button.World.Time.Frame) ? button.PressFrame : -1;
}
