namespace Whale.Engine;

/// <summary>
/// Lets games find out what the player touches or points at. The pointer is the first finger or the mouse. For the pointer's position on
/// the screen, use <see cref="Input"/>.
/// </summary>
public sealed class Pointer
{
    /// <summary>
    /// Maximum time in seconds between the two presses of a double click. Small children take almost this long. With a higher value, an older
    /// child would miss the first tap on a new page.
    /// </summary>
    public const float DoubleClickSeconds = 0.5f;

    readonly World world;

    internal Pointer(World world) => this.world = world;

    /// <summary>Whether a UI element is under the pointer.</summary>
    public bool IsOverUI => world.Input.FirstFinger.IsOverUI;

    /// <summary>The point of a 2D world that lies under the pointer.</summary>
    public Vector2 PositionInWorld => world.Viewport.ScreenToWorld(world.Input.PointerPosition);

    /// <summary>Whether the pointer is held down outside the UI. Even a very short tap counts for one frame.</summary>
    public bool IsHeldInWorld => IsInWorld(world.Input.FirstFinger);

    /// <summary>Whether the pointer was pressed outside the UI in this frame.</summary>
    public bool WasPressedInWorld => world.Input.WasPointerPressed && !IsOverUI;

    /// <summary>
    /// Like <see cref="WasPressedInWorld"/>, but also true for further fingers, because two thumbs may take turns, and the first finger may
    /// be a hand that rests on a button. If a child taps with several fingers of a hand, only the first one counts.
    /// </summary>
    public bool WasTapped => FingersInWorld.Any(static finger => finger is { WasPressed: true, FollowsAnother: false });

    /// <summary>Like <see cref="WasTapped"/>, but also true for the space bar. For games with a single action and no button.</summary>
    public bool WasTapOrSpacePressed => WasTapped || world.Input.WasPressed(Key.Space);

    /// <summary>Whether a finger outside the UI or the space bar is down. Even a very short tap counts for one frame.</summary>
    public bool IsTapOrSpaceHeld => FingersInWorld.Any() || world.Input.IsHeld(Key.Space) || world.Input.WasPressed(Key.Space);

    /// <summary>
    /// All fingers that are down outside the UI, for games that use several. A pressed mouse button counts as a finger.
    /// </summary>
    public IEnumerable<Finger> FingersInWorld => world.Input.Fingers.Where(IsInWorld);

    /// <summary>
    /// Returns whether the game sees a finger outside the UI. Even a very short tap counts for one frame. A thumb that slides off a button
    /// or pulls a joystick far doesn't touch the world.
    /// </summary>
    static bool IsInWorld(Finger finger)
    {
        var isTouching = finger.IsDown || finger.WasPressed;
        return isTouching && finger.IsForGame && !finger.IsOverUI && !finger.Gesture.PressedControl;
    }

    /// <summary>
    /// Returns the finger whose press began on this node, or null if there is none. If there are several, returns the one that came down
    /// first, so that another finger of the same hand doesn't move a joystick.
    /// </summary>
    internal Finger? FingerOn(Node node) =>
        world.Input.Fingers.Where(finger => finger.Gesture.BeganOn(node)).MinBy(static finger => finger.PressTime);

    /// <summary>Returns whether any finger is holding this node down.</summary>
    internal bool IsHeld(Node node) => world.Input.Fingers.Any(finger => finger.Gesture.IsStillOn(node));
}
