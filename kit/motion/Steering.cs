namespace Whale.Kit;

/// <summary>Which way the player steers, from -1 to 1. A <see cref="Joystick"/> tells its own <see cref="Joystick.Direction"/>.</summary>
public static class Steering
{
    /// <summary>-1 while the first button is held, 1 while the second is. Of two held at once the one that was pressed last counts.</summary>
    public static float Between(Button? back, Button? forth) => HeldSince(forth).CompareTo(HeldSince(back));

    /// <summary>For a thing that goes to the left and right: by its buttons, or else to below or above the finger on the world.</summary>
    public static float Sideways(Entity entity, Button? left, Button? right)
    {
        var (direction, node) = (Between(left, right), entity.ToNode());
        if (direction != 0 || !node.World.Pointer.IsTouching) return direction;
        return Math.Clamp(node.World.Pointer.ToWorld(node.World.Input.Pointer).X - node.Position2D.X, -1, 1);
    }

    /// <summary>From a thing to the pressed pointer: 1 long, and less on the last unit of the way, so that the thing comes to rest there.</summary>
    public static Vector2 ToPointer(Entity entity)
    {
        var node = entity.ToNode();
        if (!node.World.Input.IsPointerDown) return default;
        return Limit(node.World.Pointer.ToWorld(node.World.Input.Pointer) - node.Position2D);
    }

    /// <summary>Brings a thing of a flat world back to where all of it is on the screen.</summary>
    public static void KeepInView(this Entity entity)
    {
        var node = entity.ToNode();
        var (seen, look) = (VisibleArea.Screen(node.World), VisibleArea.Of(node));
        node.Position2D += Vector2.Max(seen.Min - look.Min, default) + Vector2.Min(seen.Max - look.Max, default);
    }

    /// <summary>The way of the arrow keys, for what has no buttons on the screen.</summary>
    public static Vector2 Arrows(Input input) => new(
        (input.IsHeld(Key.Right) ? 1 : 0) - (input.IsHeld(Key.Left) ? 1 : 0),
        (input.IsHeld(Key.Up) ? 1 : 0) - (input.IsHeld(Key.Down) ? 1 : 0));

    /// <summary>Which way eyes look that follow the finger, pressed or not: 1 long, and less when it is near.</summary>
    public static Vector2 Gaze(Entity eyes)
    {
        const float far = 200;
        var node = eyes.ToNode();
        return Limit((node.World.Input.Pointer - node.World.Pointer.OnScreen(node)) / far);
    }

    internal static Vector2 Limit(Vector2 direction) => direction.LengthSquared() > 1 ? Vector2.Normalize(direction) : direction;

    /// <summary>A press that is over within its frame counts for that frame.</summary>
    static int HeldSince(Button? button) =>
        button && (button.IsPressed || button.PressFrame == button.World.Time.Frame) ? button.PressFrame : -1;
}
