namespace Whale.Kit;

/// <summary>
/// A hand that shows the player what to do during a game. It follows an object, and taps, holds or drags it. Call <see cref="Point"/> in
/// every frame, otherwise the hand disappears.
/// </summary>
sealed class GuideHand : Drawable
{
    /// <summary>Seconds from one tap to the next.</summary>
    const float TapPeriod = 1.2f;

    const float PressSeconds = 0.4f;

    /// <summary>Seconds that the guide hand takes for each drag.</summary>
    const float DragSeconds = 2;

    /// <summary>Seconds for which the guide hand rests before each drag.</summary>
    const float RestBeforeDrag = 0.6f;

    /// <summary>
    /// Offset of the fingertip from the target's centre, as a fraction of the target's height. It keeps the hand from covering the picture
    /// on the target. On much smaller or larger targets, the fingertip points at the centre.
    /// </summary>
    static readonly Vector2 TipOffset = new(0.2f, -0.26f);

    // Heights of the targets to which the TipOffset applies, in screen points.
    const float MinHeightForOffset = 60;
    const float MaxHeightForOffset = 300;

    /// <summary>
    /// The guide hand waits at least this many screen points below the point that it will press, even if the target is tiny.
    /// </summary>
    const float MinWaitingDistance = 80;

    /// <summary>Horizontal and vertical distance from the target to a guide hand that waits beside it, in screen points.</summary>
    static readonly Vector2 WaitingOffsetBeside = new(170, 120);

    /// <summary>Seconds that the guide hand takes to lift its finger, or to lower it.</summary>
    const float LiftSeconds = 0.2f;

    /// <summary>
    /// The guide hand's fingertip stays at least this many screen points above the lower edge of the window, so that the hand remains
    /// visible.
    /// </summary>
    const float MinTipHeight = 90;

    // The ring around the fingertip, in screen points.
    const float RingDiameter = 120;
    const float RingThickness = 12;
    const float RingOutlineWidth = 4;

    public required Node Target { get; init; }

    /// <summary>Called when the guide hand disappears, if the player has done what the hand showed.</summary>
    public Action? Followed { get; init; }

    /// <summary>The target's drawable if the target is a button or a piece.</summary>
    Drawable? targetLook;

    Control? control;

    /// <summary>Frame in which the guide hand was created. Only later presses of a button count as following the hand.</summary>
    int firstFrame;

    /// <summary>Seconds since the guide hand became visible.</summary>
    float age;

    /// <summary>How far the waiting hand is lifted from its target, from 0 to 1.</summary>
    float lift;

    /// <summary>Whether <see cref="Point"/> was called in this frame.</summary>
    bool isNeeded;

    /// <summary>Whether the player has followed the hand since it appeared.</summary>
    bool wasFollowed;

    // Arguments of the last call of Point.
    HandGesture gesture;
    float minIdleSeconds;
    Vector2 drag;

    /// <summary>Seconds without input.</summary>
    public float IdleSeconds { get; set; }

    /// <summary>Whether the guide hand presses its target, for a tap or a drag.</summary>
    public bool IsPressing { get; private set; }

    /// <summary>Whether the guide hand is visible. If a delay is set, the hand appears after that many seconds without input.</summary>
    public bool IsVisible => IdleSeconds >= minIdleSeconds;

    /// <param name="page">The page on which the guide hand appears.</param>
    public static GuideHand At(Node page, Node node, Action? followed = null)
    {
        var eyeThatSeesTarget = Effects.EyeOf(node);
        return page.AddChild("Hand").Add(new GuideHand { Target = node, Followed = followed, Eye = eyeThatSeesTarget });
    }

    /// <summary>Keeps the guide hand visible for one more frame. See <see cref="Game.ShowGuideHand"/> for the parameters.</summary>
    public void Point(HandGesture gesture, Vector2 drag, float minIdleSeconds)
    {
        // The player follows what the hand has shown so far, so this comes before the new values.
        if (IsFollowing) wasFollowed = true;
        isNeeded = true;
        this.gesture = gesture;
        this.drag = drag;
        this.minIdleSeconds = minIdleSeconds;
    }

    /// <summary>Removes the guide hand, and calls <see cref="Followed"/> if the player has done what the hand showed.</summary>
    public void Leave()
    {
        if (wasFollowed || IsFollowing) Followed?.Invoke();
        Node.Destroy();
    }

    /// <summary>Whether the player is doing what the guide hand shows.</summary>
    bool IsFollowing
    {
        get
        {
            if (gesture == HandGesture.Wait) return false;
            // The hand begins to hold its target at the right moment. A press that began earlier also counts if it lasts until then.
            // A finger that is already down can drag without a new press.
            var countsHolding = gesture == HandGesture.Hold || drag != default;
            var isHolding = control ? control.IsHeld : Input.IsAnythingHeld;
            var hasPressed = control ? control.PressFrame >= firstFrame : Input.WasAnythingPressed;
            return hasPressed || (countsHolding && isHolding);
        }
    }

    /// <summary>Whether the player can see the target, which may be hidden or scrolled out of view.</summary>
    bool IsTargetVisible
    {
        get
        {
            if (!Target || !Target.IsActiveInTree) return false;
            var clippingBox = Target.GetInParents<ClipToBox>()?.Node.Get<Box>();
            return !clippingBox || clippingBox.Contains(World.Viewport.ScreenPositionOf(Target));
        }
    }

    protected override void OnCreate()
    {
        control = Target.Get<Control>();
        firstFrame = Time.Frame;
        targetLook = Target.GetInParents<ButtonLook>();
        if (targetLook) return;

        var hasSizeInPoints = Target.GetInParents<Canvas>() is not null; // In the world, sizes are in units.
        if (!hasSizeInPoints || Target.Get<Drawable>() is not { } drawable) return;
        if (drawable.Size.Y is >= MinHeightForOffset and <= MaxHeightForOffset) targetLook = drawable;
    }

    protected override void OnLateUpdate()
    {
        if (!isNeeded || !Target)
        {
            Leave();
            return;
        }
        isNeeded = false;

        // While a page pauses the game, only real time advances.
        var delta = Target.GetInParents<PausesGame>() ? Time.RealDelta : Time.Delta;
        // Any input delays a hidden hand, but only a press hides a visible one. If the pointer moves, the player may be following the hand.
        var hasInput = IsVisible ? Input.WasAnythingPressed : Input.HasActivity;
        IdleSeconds = hasInput ? 0 : IdleSeconds + delta;
        age = IsVisible ? age + delta : 0;

        var dragTime = age % (RestBeforeDrag + DragSeconds) - RestBeforeDrag; // negative while the hand rests
        var dragProgress = Math.Clamp(dragTime / DragSeconds, 0, 1);
        IsPressing = ShouldPress(dragProgress);

        var liftDirection = gesture == HandGesture.Wait ? 1 : -1;
        lift = Math.Clamp(lift + liftDirection * delta / LiftSeconds, 0, 1);
        MoveFingertip(dragProgress);
    }

    bool ShouldPress(float dragProgress)
    {
        if (gesture == HandGesture.Hold) return true;
        if (gesture == HandGesture.Wait) return false;
        if (drag != default) return dragProgress is > 0 and < 1;
        return age % TapPeriod > TapPeriod - PressSeconds;
    }

    void MoveFingertip(float dragProgress)
    {
        var targetPosition = Canvas.PositionOf(Target);
        var tipOffset = targetLook ? TipOffset * targetLook.Size.Y : default;
        var dragOffset = drag * Ease.Smooth(dragProgress);
        var pressingTip = targetPosition + tipOffset + dragOffset;
        var lowerEdge = -World.WindowSize.Y / 2;
        var minTipY = MinTipHeight + lowerEdge;
        // While the hand lifts its finger, it moves to where it waits.
        var liftOffset = lift > 0 ? WaitingOffsetFrom(pressingTip, minTipY) * Ease.Smooth(lift) : default;
        var tip = pressingTip + liftOffset;
        Node.Position2D = tip with { Y = MathF.Max(tip.Y, minTipY) };
    }

    /// <summary>
    /// Returns the offset from the pressing fingertip to the waiting one. The hand waits just below its target, so that the finger points
    /// at nothing else. If there is no space below, the hand waits beside the target.
    /// </summary>
    Vector2 WaitingOffsetFrom(Vector2 pressingTip, float minTipY)
    {
        var targetBottomY = VisibleArea.OnCanvas(Target).Min.Y;
        var waitingDistance = MathF.Max(MinWaitingDistance, pressingTip.Y - targetBottomY);
        var fitsBelow = pressingTip.Y - waitingDistance >= minTipY;
        if (fitsBelow) return new(0, -waitingDistance);
        var directionToCenter = pressingTip.X > 0 ? -1 : 1;
        return new(WaitingOffsetBeside.X * directionToCenter, WaitingOffsetBeside.Y);
    }

    protected override void Draw(Painter painter)
    {
        if (age == 0 || !IsTargetVisible) return; // At age 0, the guide hand is hidden or has no position yet.
        if (IsPressing) DrawRing(painter);
        Demo.DrawHand(painter, default, IsPressing);
    }

    /// <summary>Draws a white ring while the guide hand presses. The dark outline makes the ring visible on any background.</summary>
    void DrawRing(Painter painter)
    {
        var area = Rect.Around(default, new(RingDiameter));
        var radius = RingDiameter / 2;
        var surroundsTarget = targetLook && drag == default;
        if (surroundsTarget)
        {
            const float distance = RingThickness + Theme.ButtonDepth;
            // The ring is drawn relative to the fingertip, which is the position of this node.
            area = VisibleArea.OnCanvas(targetLook!.Node).Moved(-Node.Position2D).Grown(distance);
            radius = (targetLook is ButtonLook button ? button.Radius : targetLook.Size.Y / 2) + distance;
        }
        painter.RoundedOutline(area.Grown(RingOutlineWidth), radius + RingOutlineWidth, RingThickness + RingOutlineWidth * 2, Theme.Ink);
        painter.RoundedOutline(area, radius, RingThickness, Theme.White);
    }
}
