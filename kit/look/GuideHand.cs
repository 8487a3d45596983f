namespace Whale.Kit;

/// <summary>
/// A hand that shows the player what to do during a game. It follows an object, and taps, holds or drags it. Call <see cref="Point"/> in
/// every frame, otherwise the hand disappears.
/// </summary>
sealed class GuideHand : Drawable
{
    const float Seconds = 1.2f, PressSeconds = 0.4f;

    /// <summary>Seconds that the guide hand takes for each drag.</summary>
    const float DragSeconds = 2;

    /// <summary>Seconds for which the guide hand rests before each drag.</summary>
    const float DragRest = 0.6f;

    /// <summary>
    /// Offset of the fingertip from the target's centre, as a fraction of the target's height. It keeps the hand from covering the picture
    /// on the target.
    /// </summary>
    static readonly Vector2 TipOffset = new(0.2f, -0.26f);

    /// <summary>Smallest and largest height of a single piece, in screen points.</summary>
    const float Lowest = 60, Highest = 300;

    /// <summary>Horizontal and vertical distance from the target to the waiting guide hand, in screen points.</summary>
    static readonly Vector2 Lifted = new(170, 120);
    const float LiftSeconds = 0.2f;

    /// <summary>
    /// The guide hand's fingertip stays at least this many screen points above the lower edge of the window, so that the hand remains
    /// visible.
    /// </summary>
    const float LowestTip = 90;

    /// <summary>Diameter, thickness and outline width of the ring around the fingertip, in screen points.</summary>
    const float Width = 120, Thickness = 12, Edge = 4;

    public required Node Target { get; init; }

    /// <summary>Called when the guide hand disappears, if the player has done what the hand showed.</summary>
    public Action? Followed { get; init; }

    /// <summary>The target's drawable if the target is a button or a piece.</summary>
    Drawable? face;
    Control? control;
    int born;
    float age, lift, waited, after;
    bool isAsked, wasTouched;
    bool? isTime;
    Vector2 drag;

    public bool IsTapping { get; private set; }

    /// <summary>Whether the guide hand is visible. If a delay is set, the hand appears after that many seconds without input.</summary>
    public bool IsVisible => waited >= after;

    /// <param name="page">The page on which the guide hand appears.</param>
    public static GuideHand At(Node page, Node node, Action? followed = null) =>
        page.AddChild("Hand").Add(new GuideHand { Target = node, Followed = followed, Eye = Effects.EyeOf(node) });

    /// <summary>Keeps the guide hand visible for one more frame. See <see cref="Game.ShowGuideHand"/> for the parameters.</summary>
    public void Point(bool? isTime, Vector2 drag, float after)
    {
        wasTouched |= IsTouched;
        (isAsked, this.isTime, this.drag, this.after) = (true, isTime, drag, after);
    }

    /// <summary>Removes the guide hand, and calls <see cref="Followed"/> if the player has done what the hand showed.</summary>
    void Leave()
    {
        if (wasTouched || IsTouched) Followed?.Invoke();
        Node.Destroy();
    }

    /// <summary>Whether the player is doing what the guide hand shows.</summary>
    bool IsTouched => isTime != false && (control
        ? control.PressFrame >= born || isTime == true && control.IsPressed
        : Input.WasAnythingPressed || isTime == true && Input.IsPointerDown);

    /// <summary>Whether the player can see the target, which may be hidden or scrolled out of view.</summary>
    bool IsSeen => Target && Target.IsActiveInTree && Target.GetInParents<ClipToBox>()?.Node.Get<Box>()?.Contains(World.Pointer.ScreenPositionOf(Target)) != false;

    protected override void OnCreate()
    {
        (face, control, born) = (Target.GetInParents<ButtonLook>(), Target.Get<Control>(), Time.Frame);
        if (!face && Target.GetInParents<Canvas>() && Target.Get<Drawable>() is { } piece && piece.Size.Y is >= Lowest and <= Highest) face = piece;
    }

    protected override void OnLateUpdate()
    {
        if (!isAsked || !Target)
        {
            Leave();
            return;
        }
        isAsked = false;
        // While a page pauses the game, only real time advances.
        var passed = Target.GetInParents<PausesGame>() ? Time.RealDelta : Time.Delta;
        // Pressing anything hides the guide hand for a while. Pointer movement doesn't, because the player may be following the hand.
        waited = Input.WasAnythingPressed || !IsVisible && Input.HasActivity ? 0 : waited + passed;
        age = IsVisible ? age + passed : 0;
        var progress = Math.Clamp((age % (DragRest + DragSeconds) - DragRest) / DragSeconds, 0, 1);
        IsTapping = isTime ?? (drag == default ? age % Seconds > Seconds - PressSeconds : progress is > 0 and < 1);
        lift = Math.Clamp(lift + (isTime == false ? 1 : -1) * Time.Delta / LiftSeconds, 0, 1);
        var position = Canvas.PositionOf(Target);
        var inwards = new Vector2(position.X > 0 ? -1 : 1, position.Y > 0 ? -1 : 1);
        var finger = position + (face ? TipOffset * face.Size.Y : default) + drag * Ease.Smooth(progress) + Lifted * inwards * Ease.Smooth(lift);
        Node.Position2D = finger with { Y = MathF.Max(finger.Y, LowestTip - World.WindowSize.Y / 2) };
    }

    protected override void Draw(Painter painter)
    {
        if (age == 0 || !IsSeen) return; // At age 0, the guide hand is hidden or has no position yet.
        if (IsTapping) DrawRing(painter);
        Demo.DrawHand(painter, default, IsTapping);
    }

    /// <summary>Draws a white ring while the guide hand presses. The dark outline makes the ring visible on any background.</summary>
    void DrawRing(Painter painter)
    {
        var (area, radius) = (Rect.Around(default, new(Width)), Width / 2);
        if (face && drag == default)
        {
            area = VisibleArea.OfUI(face.Node).Moved(-Node.Position2D).Grown(Thickness + Theme.ButtonDepth);
            radius = (face is ButtonLook button ? button.Radius : face.Size.Y / 2) + Thickness + Theme.ButtonDepth;
        }
        painter.RoundedOutline(area.Grown(Edge), radius + Edge, Thickness + Edge * 2, Theme.Ink);
        painter.RoundedOutline(area, radius, Thickness, Theme.White);
    }
}
