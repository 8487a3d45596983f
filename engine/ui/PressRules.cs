namespace Whale.Engine;

/// <summary>Decides who reacts to a press: the game, only the UI, or nobody.</summary>
sealed class PressRules(World world)
{
    /// <summary>Maximum distance in screen points between the two presses of a double click.</summary>
    const float DoubleClickDistance = 30;

    /// <summary>The control that the last press hit, or null if it hit something else.</summary>
    Control? lastPressedControl;

    /// <summary>Time of the last press, or minus infinity if it hit no control.</summary>
    double lastControlPressTime = double.NegativeInfinity;

    /// <summary>Pixel of the window under the last press. The press may have opened a scene with other screen points.</summary>
    Vector2 lastPressPixel;

    /// <summary>
    /// Whether the player has only just brought the window back to the front, for example after a chat message. This lasts long enough for
    /// a double click.
    /// </summary>
    bool HasJustReturned => !world.IsFocused || world.Time.RealNow - world.FocusTime < Pointer.DoubleClickSeconds;

    /// <summary>If a finger has come down in this frame, decides who reacts to it.</summary>
    /// <param name="element">The UI element under the finger, or null.</param>
    public void Apply(Finger finger, Node? element)
    {
        // A player who keeps the finger down after bringing the window back wants to steer or drag. So the press counts after all.
        var isLatePress = finger is { IsDown: true, Receiver: PressReceiver.Window } && !HasJustReturned;
        if (isLatePress)
        {
            // If the pointer followed another finger, that one has given way to it by now. So the pointer taps for the whole hand.
            var followsAnother = finger.FollowsAnother && finger != world.Input.FirstFinger;
            finger.Press(world.Time.RealNow, followsAnother);
        }
        if (!finger.WasPressed) return;

        var control = element ? element.GetInParents<Control>() : null;
        var canvas = element ? element.GetInParents<Canvas>() : null;
        finger.Receiver = FindReceiver(finger.Point, control, canvas);
        // Small children press a button with several fingers of a hand, and miss it with some of them. So only the first finger counts.
        var canBeginDoubleClick = finger == world.Input.FirstFinger && finger.Receiver != PressReceiver.Nobody;
        if (canBeginDoubleClick) RecordPress(finger.Point, control);
    }

    /// <summary>Returns who reacts to a press at this point, which hits the control and the canvas, if any.</summary>
    PressReceiver FindReceiver(Vector2 point, Control? control, Canvas? canvas)
    {
        if (IsMeantForLastControl(point)) return PressReceiver.Nobody;
        if (canvas && canvas.HidesPressesFromGame) return PressReceiver.OnlyUI;
        if (HasJustReturned && !control) return PressReceiver.Window;
        return PressReceiver.Game;
    }

    /// <summary>
    /// Returns whether a press was probably meant for a button that the previous click has just removed or covered with a popup, as by the
    /// second press of a double click.
    /// </summary>
    bool IsMeantForLastControl(Vector2 point)
    {
        var isControlStillThere = lastPressedControl && lastPressedControl.IsRunning;
        if (isControlStillThere && !world.UI.IsCovered(lastPressedControl!.Node)) return false;

        var isSoon = world.Time.RealNow - lastControlPressTime < Pointer.DoubleClickSeconds;
        var lastPressPoint = world.ScreenPointAt(lastPressPixel);
        var isNear = Vector2.Distance(point, lastPressPoint) < DoubleClickDistance;
        return isSoon && isNear;
    }

    void RecordPress(Vector2 point, Control? control)
    {
        lastPressPixel = world.PixelOf(point);
        lastPressedControl = control;
        lastControlPressTime = control ? world.Time.RealNow : double.NegativeInfinity;
    }
}
