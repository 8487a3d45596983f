namespace Whale.Kit;

/// <summary>
/// A hand that shows what to do during play. It taps an object and follows it. The hand vanishes in the first frame without a call of
/// <see cref="Point"/>.
/// </summary>
sealed class GuideHand : Drawable
{
    const float Seconds = 1.2f, PressSeconds = 0.4f;

    /// <summary>Seconds that a demonstrated drag takes.</summary>
    const float DragSeconds = 2;

    /// <summary>Seconds for which the hand rests before each drag.</summary>
    const float DragRest = 0.6f;

    /// <summary>
    /// Offset from the middle of a button or piece to the fingertip, as a fraction of its height, so that its picture stays visible.
    /// </summary>
    static readonly Vector2 TipOffset = new(0.2f, -0.26f);

    /// <summary>
    /// Smallest and largest height of a piece, in points. A smaller target is only a position, and a larger one is a board.
    /// </summary>
    const float Lowest = 60, Highest = 300;

    /// <summary>Offset of the finger from its target while it is too early to tap. It leads towards the middle of the screen.</summary>
    static readonly Vector2 Lifted = new(170, 120);
    const float LiftSeconds = 0.2f;

    /// <summary>Smallest distance in points from the fingertip to the lower edge of the window, so that the hand stays visible.</summary>
    const float LowestTip = 90;

    /// <summary>Measures of the ring around the fingertip, in points.</summary>
    const float Width = 120, Thickness = 12, Edge = 4;

    public required Node Target { get; init; }

    /// <summary>Called when the hand vanishes, if the player has touched what it showed.</summary>
    public Action? Followed { get; init; }

    /// <summary>The look of the target, if that is a button or a piece on the UI.</summary>
    Drawable? face;
    Control? control;
    int born;
    float age, lift, waited, after;
    bool isAsked, wasTouched;
    bool? isTime;
    Vector2 drag;

    public bool IsTapping { get; private set; }

    /// <summary>Whether the hand is visible. If it has a delay, it appears only when the player does nothing.</summary>
    public bool IsThere => waited >= after;

    /// <param name="page">The page on which the hand lies.</param>
    public static GuideHand At(Node page, Node node, Action? followed = null) =>
        page.AddChild("Hand").Add(new GuideHand { Target = node, Followed = followed, Eye = Effects.EyeOf(node) });

    /// <summary>Keeps the hand for this frame. See <see cref="Game.Guide"/>.</summary>
    public void Point(bool? isTime, Vector2 drag, float after)
    {
        wasTouched |= IsTouched;
        (isAsked, this.isTime, this.drag, this.after) = (true, isTime, drag, after);
    }

    /// <summary>Removes the hand when there is no longer anything to show.</summary>
    void Leave()
    {
        if (wasTouched || IsTouched) Followed?.Invoke();
        Node.Destroy();
    }

    /// <summary>
    /// Whether the player is following the hand. A touch before the right moment doesn't count. While the hand holds its target down, a
    /// finger that is already there counts too.
    /// </summary>
    bool IsTouched => isTime != false && (control
        ? control.PressFrame >= born || isTime == true && control.IsPressed
        : Input.WasTouched || isTime == true && Input.IsPointerDown);

    /// <summary>Whether the target is visible. It may be hidden, or scrolled out of its list.</summary>
    bool IsSeen => Target && Target.IsShown && Target.GetInParents<Clip>()?.Node.Get<Box>()?.Contains(World.Pointer.OnScreen(Target)) != false;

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
        // Once the hand is visible, only a touch restarts the wait, because a player who follows the hand first moves the pointer there.
        waited = Input.WasTouched || !IsThere && Input.IsUsed ? 0 : waited + passed;
        age = IsThere ? age + passed : 0;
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
        if (age == 0 || !IsSeen) return; // Its position is set from the second frame on.
        if (IsTapping) DrawRing(painter);
        Demo.DrawHand(painter, default, IsTapping);
    }

    /// <summary>
    /// Draws a ring around a whole button or piece, so that its picture stays visible. For other targets, and during a drag, the ring is
    /// around the fingertip. It is white with a dark rim, and so visible on any background.
    /// </summary>
    void DrawRing(Painter painter)
    {
        var (area, radius) = (Rect.Around(default, new(Width)), Width / 2);
        if (face && drag == default)
        {
            area = VisibleArea.OfUI(face.Node).Moved(-Node.Position2D).Grown(Thickness + Theme.Rise);
            radius = (face is ButtonLook button ? button.Radius : face.Size.Y / 2) + Thickness + Theme.Rise;
        }
        painter.RoundedOutline(area.Grown(Edge), radius + Edge, Thickness + Edge * 2, Theme.Ink);
        painter.RoundedOutline(area, radius, Thickness, Theme.White);
    }
}
