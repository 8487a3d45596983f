namespace Whale.Engine;

/// <summary>
/// Ignores hands that only rest on the touchscreen, and reports all other touches to <see cref="Input"/>. A mouse with a pressed button is
/// a finger like the others.
/// </summary>
sealed class PalmRejection(World world)
{
    /// <summary>A finger that is lifted from the edge after more than this many seconds has only rested there, and didn't tap.</summary>
    const float MaxTapSeconds = 1;

    /// <summary>Fingers that come down within this many seconds probably belong to the same hand.</summary>
    const float SecondsOfSameHand = 0.3f;

    /// <summary>
    /// A finger that has held a control in its place for more than this many seconds leaves the game beside it to the next finger.
    /// </summary>
    const float MinHoldSeconds = 0.3f;

    /// <summary>Key of the pressed mouse in <see cref="touches"/>. No finger has this ID.</summary>
    const ulong Mouse = 0;

    /// <summary>Touches by the system's IDs of their fingers.</summary>
    readonly Dictionary<ulong, ScreenTouch> touches = [];

    /// <summary>Time at which a touch last began to count.</summary>
    double lastPressTime = double.NegativeInfinity;

    /// <summary>Time at which the first finger of the latest hand came down.</summary>
    double handTime = double.NegativeInfinity;

    Vector2 mousePoint;

    double Now => world.Time.RealNow;

    Input Input => world.Input;

    /// <summary>The touch that acts as the pointer, or null if none does.</summary>
    ScreenTouch? PointerTouch => touches.Values.FirstOrDefault(touch => touch.Finger == Input.FirstFinger);

    /// <summary>
    /// Handles a movement of the mouse. It doesn't move the pointer while a finger acts as the pointer, because a wrist may lie on the
    /// touchpad.
    /// </summary>
    public void MoveMouse(Vector2 to)
    {
        mousePoint = to;
        if (touches.ContainsKey(Mouse)) Touch(Mouse, to);
        else if (PointerTouch == null) Input.ReportMove(Input.FirstFinger, to);
    }

    public void PressMouse()
    {
        var touch = new ScreenTouch(mousePoint, Now);
        if (touches.TryAdd(Mouse, touch)) StartCounting(touch);
    }

    public void ReleaseMouse() => Lift(Mouse);

    /// <summary>Handles a finger that touched the display or moved on it.</summary>
    public void Touch(ulong id, Vector2 to)
    {
        if (!touches.TryGetValue(id, out var touch))
        {
            touch = new ScreenTouch(to, Now);
            touches[id] = touch;
            if (!IsAtEdge(to)) StartCounting(touch);
            return;
        }
        if (touch.HasEnded) return;

        var hasMovedOn = touch.IsFarFrom(to);
        // The movement counts from its start, so that a child can drag something away from the edge.
        if (touch.Finger == null && hasMovedOn && !IsSlidingHand(touch, to)) StartCounting(touch);
        if (touch.Finger == null) return;
        Input.ReportMove(touch.Finger, to);
        if (hasMovedOn) touch.MoveTo(to, Now, isAlongEdge: IsNearEdge(to));
    }

    public void Lift(ulong id)
    {
        touches.Remove(id, out var touch);
        if (touch == null || touch.HasEnded) return;
        var wasTapAtEdge = IsAtEdge(touch.Point) && Now - touch.Time < MaxTapSeconds;
        if (touch.Finger == null && wasTapAtEdge) StartCounting(touch);
        if (touch.Finger == null) return;
        // The palm of a thumb that steered must not steer in its place. But if the control was held for long, probably a resting hand was
        // lifted, and the other finger plays.
        var wasSteering = touch.Finger.Gesture.HoldsActiveControl && !touch.HasStayedLong(Now);
        Input.ReportRelease(touch.Finger);
        if (wasSteering) IgnoreRestingHands();
    }

    /// <summary>Ends all touches. Fingers that are still down count again only after they have been lifted.</summary>
    public void EndAll()
    {
        touches.Remove(Mouse); // The mouse only hovers then, even if its button is still down.
        foreach (var touch in touches.Values) touch.End();
    }

    bool IsAtEdge(Vector2 point) => !world.WindowArea.Grown(-Input.EdgeWidth).Contains(point);

    /// <summary>Returns whether a hand that rests on the edge may have slid to this point.</summary>
    bool IsNearEdge(Vector2 point) => !world.WindowArea.Grown(-2 * Input.EdgeWidth).Contains(point);

    /// <summary>
    /// Returns whether a touch that doesn't count is a resting hand that slides along the edge. A single finger can steer there, but not
    /// while another one plays.
    /// </summary>
    bool IsSlidingHand(ScreenTouch touch, Vector2 to)
    {
        var doesAnotherPlay = lastPressTime > touch.Time || touches.Values.Any(static other => other.Finger != null);
        return doesAnotherPlay && IsNearEdge(to);
    }

    /// <summary>Reports the press of a finger that counts from now on. Hands that only rest on the display stop counting.</summary>
    void StartCounting(ScreenTouch touch)
    {
        var followsAnother = IsOfLatestHand(touch);
        if (!followsAnother) handTime = Now;
        IgnoreRestingHands();
        lastPressTime = Now;
        touch.Finger = FingerForNewTouch();
        Input.ReportMove(touch.Finger, touch.Point);
        Input.ReportPress(touch.Finger, followsAnother);
    }

    /// <summary>
    /// Returns whether a new touch probably belongs to the same hand as the previous ones. The time is measured from the hand's first
    /// finger, or two thumbs that take turns quickly would never tap again.
    /// </summary>
    bool IsOfLatestHand(ScreenTouch touch)
    {
        if (Now - handTime >= SecondsOfSameHand) return false;
        // The first finger may be lifted early. But if all fingers of the hand are lifted, the child taps again.
        return touches.Values.Any(other => other != touch && other.StartTime >= handTime);
    }

    /// <summary>Returns the first finger, which acts as the pointer, or a further one if another touch already plays with the first.</summary>
    Finger FingerForNewTouch()
    {
        if (PointerTouch is not { } pointerTouch) return Input.FirstFinger;
        if (!HoldsOnlyControl(pointerTouch)) return new Finger();
        Input.ReplacePointer();
        return Input.FirstFinger; // This is a new one now.
    }

    /// <summary>
    /// Returns whether a touch only holds a button, and leaves the game beside it to the other hand. The button stays pressed, because the
    /// child may steer with it.
    /// </summary>
    bool HoldsOnlyControl(ScreenTouch touch) =>
        touch.Finger is { Gesture.HoldsActiveControl: true } && Now - touch.Time > MinHoldSeconds;

    void IgnoreRestingHands()
    {
        if (Input.HoldsSeveralFingers) return;
        foreach (var touch in touches.Values)
        {
            if (!touch.MayRest(Now)) continue;
            Input.ReportRestingHand(touch.Finger);
            touch.Finger = null;
        }
    }
}
