namespace Whale.Kit;

/// <summary>
/// Reads the direction in which the player steers with buttons, arrow keys or the pointer. For a <see cref="Joystick"/>, use
/// <see cref="Joystick.Direction"/>.
/// </summary>
public static class Steering
{
    /// <summary>
    /// A press counts as a tap if it lasts at most this many seconds, because a young child's tap lasts up to 0.6 s. Only a longer press
    /// may repeat a button's action.
    /// </summary>
    public const float MaxTapSeconds = 0.65f;

    /// <summary>
    /// Returns -1 while <paramref name="back"/> is held, 1 while <paramref name="forth"/> is held, and otherwise 0. If both are held, the
    /// button that was pressed last counts.
    /// </summary>
    public static float ByButtons(Button? back, Button? forth)
    {
        // The later frame wins: CompareTo returns 1 for forth, -1 for back, and 0 if neither button is held.
        return PressFrameOf(forth).CompareTo(PressFrameOf(back));
    }

    /// <summary>
    /// Returns the direction in which the player steers an object, from -1 (left) to 1 (right). If neither button is held, the object moves
    /// towards the player's touch or mouse click.
    /// </summary>
    public static float Sideways(Entity entity, Button? left, Button? right)
    {
        var node = entity.ToNode();
        var direction = ByButtons(left, right);
        if (direction != 0 || !node.World.Pointer.IsHeldInWorld) return direction;
        var offset = OffsetToPointer(node);
        return Math.Clamp(offset.X, -1, 1);
    }

    /// <summary>
    /// Returns the direction from an object to the player's touch or mouse click, with a length of at most 1. A touch on a button counts as
    /// well, so a game with buttons has to check <see cref="Pointer.IsHeldInWorld"/> first.
    /// </summary>
    public static Vector2 ToPointer(Entity entity)
    {
        var node = entity.ToNode();
        if (!node.World.Input.IsPointerHeld) return default;
        return LimitLength(OffsetToPointer(node));
    }

    /// <summary>Returns the offset from an object to the pointer, in world units.</summary>
    static Vector2 OffsetToPointer(Node node) => node.World.Pointer.PositionInWorld - node.Position2D;

    /// <summary>Moves an object of a 2D world back onto the screen if a part of it is outside.</summary>
    public static void KeepInView(this Entity entity)
    {
        var node = entity.ToNode();
        var screen = VisibleArea.Screen(node.World);
        var area = VisibleArea.Of(node);
        // Each correction is 0 on an axis on which the object doesn't stick out.
        var correctionToUpperRight = Vector2.Max(screen.Min - area.Min, default);
        var correctionToLowerLeft = Vector2.Min(screen.Max - area.Max, default);
        node.Position2D += correctionToUpperRight + correctionToLowerLeft;
    }

    /// <summary>Returns the direction of the pressed arrow keys, for games without buttons on the screen.</summary>
    public static Vector2 ArrowKeys(Input input) => new(
        (input.IsHeld(Key.Right) ? 1 : 0) - (input.IsHeld(Key.Left) ? 1 : 0),
        (input.IsHeld(Key.Up) ? 1 : 0) - (input.IsHeld(Key.Down) ? 1 : 0));

    /// <summary>
    /// Returns where the eyes of a character look to follow the pointer: a direction whose length grows with the distance, up to 1.
    /// </summary>
    public static Vector2 GazeDirection(Entity eyes)
    {
        const float distanceForLengthOfOne = 200; // in screen points
        var node = eyes.ToNode();
        var offset = node.World.Input.PointerPosition - node.World.Viewport.ScreenPositionOf(node);
        return LimitLength(offset / distanceForLengthOfOne);
    }

    /// <summary>Shortens a direction to a length of 1 if it is longer.</summary>
    internal static Vector2 LimitLength(Vector2 direction) => direction.LengthSquared() > 1 ? Vector2.Normalize(direction) : direction;

    /// <summary>Returns the frame in which a held button was pressed, or -1 if the button isn't held.</summary>
    static int PressFrameOf(Button? button)
    {
        if (!button) return -1;
        // A very short press may have ended within this frame, but it still counts.
        var isHeld = button.IsHeld || button.PressFrame == button.World.Time.Frame;
        return isHeld ? button.PressFrame : -1;
    }
}
