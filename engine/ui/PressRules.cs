namespace Whale.Engine;

/// <summary>Decides who reacts to a press. <see cref="PressReceiver"/> lists the possibilities.</summary>
sealed class PressRules(World world)
{
    /// <summary>Maximum distance in screen points between the two presses of a double click.</summary>
    const float DoubleClickDistance = 30;

    /// <summary>
    /// If a button appears or vanishes under a player's quick taps, further taps are ignored for this many seconds. Otherwise, the player
    /// would leave a result page before they have seen it, or begin a round with a mistake.
    /// </summary>
    const float SecondsToNotice = 1.5f;

    // The latest series of quick taps at the same position: the times of its first and its last tap, and the pixel of the window under the
    // first one. A single tap is a series, too. The pixel is stored because a tap can open a scene with other screen points.
    double seriesStart;
    double seriesEnd = double.NegativeInfinity;
    Vector2 seriesPixel;

    /// <summary>The control that the last press hit, or null if it hit something else.</summary>
    Control? lastPressedControl;

    /// <summary>Time of the last press, or minus infinity if it hit no control.</summary>
    double lastControlPressTime = double.NegativeInfinity;

    /// <summary>
    /// Whether the player has only just brought the window back to the front, for example after a chat message. This lasts long enough for
    /// a double click.
    /// </summary>
    bool HasJustReturned => !world.IsFocused || world.Time.RealNow - world.FocusTime < Pointer.DoubleClickSeconds;

    /// <summary>Whether the player can still see and press the control that the last press hit.</summary>
    bool IsLastControlVisible => lastPressedControl && lastPressedControl.IsRunning && !world.UI.IsCovered(lastPressedControl.Node);

    /// <summary>If a finger has come down in this frame, decides who reacts to it. Call this in each frame.</summary>
    public void Apply(Finger finger)
    {
        var hasStayedDownAfterReturn = finger is { IsDown: true, Receiver: PressReceiver.Window } && !HasJustReturned;
        if (hasStayedDownAfterReturn) RestartPress(finger);
        if (!finger.WasPressed) return;

        var control = finger.Element ? finger.Element.GetInParents<Control>() : null;
        var canvas = finger.Element ? finger.Element.GetInParents<Canvas>() : null;
        finger.Receiver = FindReceiver(finger.Point, control, canvas);
        // The other fingers of a child's hand often miss the button that the first one presses. So only the first one is remembered.
        if (finger != world.Input.FirstFinger) return;
        UpdateSeries(finger.Point);
        if (control && HasAppearedUnderTaps(control)) finger.Receiver = PressReceiver.Nobody;
        // An ignored press isn't recorded, so that the next quick ones are ignored, too.
        var isIgnored = finger.Receiver == PressReceiver.Nobody;
        if (!isIgnored) RecordPress(control);
    }

    /// <summary>
    /// Lets the game see a press that has brought the window back. A player who keeps the finger down wants to steer or drag.
    /// </summary>
    void RestartPress(Finger finger)
    {
        // The game hasn't seen any press of this hand yet. So the finger that is the pointer now taps for the whole hand.
        var isPointer = finger == world.Input.FirstFinger;
        finger.StartPress(world.Time.RealNow, followsAnother: finger.FollowsAnother && !isPointer);
    }

    /// <summary>Returns who reacts to a press at this point, which hits the control and the canvas, if any.</summary>
    PressReceiver FindReceiver(Vector2 point, Control? control, Canvas? canvas)
    {
        if (IsMeantForVanishedControl(point)) return PressReceiver.Nobody;
        if (canvas && canvas.HidesPressesFromGame) return PressReceiver.OnlyUI;
        if (HasJustReturned && !control) return PressReceiver.Window;
        return PressReceiver.Game;
    }

    /// <summary>
    /// Returns whether a press was probably meant for a button that an earlier click has just removed or covered with a popup, as by the
    /// second press of a double click.
    /// </summary>
    bool IsMeantForVanishedControl(Vector2 point)
    {
        var isSoon = world.Time.RealNow - lastControlPressTime < SecondsToNotice;
        return isSoon && !IsLastControlVisible && ContinuesSeries(point);
    }

    /// <summary>Returns whether a press belongs to the latest series: soon after its last tap, and close to its first one.</summary>
    bool ContinuesSeries(Vector2 point)
    {
        var isSoon = world.Time.RealNow - seriesEnd < Pointer.DoubleClickSeconds;
        var isNear = Vector2.Distance(point, world.ScreenPointAt(seriesPixel)) < DoubleClickDistance;
        return isSoon && isNear;
    }

    /// <summary>Adds a press to the series of quick taps, or begins a new one.</summary>
    void UpdateSeries(Vector2 point)
    {
        if (!ContinuesSeries(point))
        {
            seriesStart = world.Time.RealNow;
            seriesPixel = world.PixelOf(point);
        }
        seriesEnd = world.Time.RealNow;
    }

    /// <summary>Returns whether a control has only just appeared, and during the current series of taps.</summary>
    bool HasAppearedUnderTaps(Control control)
    {
        var isNew = world.Time.RealNow - control.AppearTime < SecondsToNotice;
        return isNew && control.AppearTime > seriesStart;
    }

    void RecordPress(Control? control)
    {
        lastPressedControl = control;
        lastControlPressTime = control ? world.Time.RealNow : double.NegativeInfinity;
    }
}
