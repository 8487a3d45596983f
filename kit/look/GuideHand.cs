namespace Whale.Kit;

/// <summary>
/// A hand in play that tells what to do: it taps a thing and follows it, in the frames in which <see cref="Point"/> is said. In the first
/// one without it is gone.
/// </summary>
sealed class GuideHand : Drawable
{
    const float Seconds = 1.2f, PressSeconds = 0.4f;

    /// <summary>Seconds that a demonstrated drag takes.</summary>
    const float DragSeconds = 2;

    /// <summary>Seconds for which the hand rests before each drag.</summary>
    const float DragRest = 0.6f;

    /// <summary>From the middle of a button or a piece to the finger, in its heights, so that what is on it is seen.</summary>
    static readonly Vector2 Low = new(0.2f, -0.26f);

    /// <summary>How high a piece is, in points: less is only a place, and more a board.</summary>
    const float Lowest = 60, Highest = 300;

    /// <summary>
    /// How far the finger is from a thing, towards the middle of the screen, while it isn't yet time to tap it, and how long it takes to
    /// get there.
    /// </summary>
    static readonly Vector2 Lifted = new(170, 120);
    const float LiftSeconds = 0.2f;

    /// <summary>So far the finger stays above the lower edge of the window, or one wouldn't see the hand.</summary>
    const float Palm = 90;

    /// <summary>Of the ring around what the finger taps, in points.</summary>
    const float Width = 120, Thickness = 12, Edge = 4;

    public required Node Target { get; init; }

    /// <summary>Told when the hand goes, after the player has touched what it showed.</summary>
    public Action? Followed { get; init; }

    /// <summary>Of a button, or of a piece on the interface.</summary>
    Drawable? face;
    Control? control;
    int born;
    float age, lift, waited, after;
    bool isAsked, wasTouched;
    bool? isTime;
    Vector2 drag;

    public bool IsTapping { get; private set; }

    /// <summary>Whether it has come. One that comes later waits for who does nothing.</summary>
    public bool IsThere => waited >= after;

    /// <param name="page">What the hand lies on.</param>
    public static GuideHand At(Node page, Node node, Action? followed = null) =>
        page.AddChild("Hand").Add(new GuideHand { Target = node, Followed = followed, Eye = Effects.EyeOf(node) });

    /// <summary>Keeps it there for this frame. See <see cref="Game.Guide"/>.</summary>
    public void Point(bool? isTime, Vector2 drag, float after)
    {
        wasTouched |= IsTouched;
        (isAsked, this.isTime, this.drag, this.after) = (true, isTime, drag, after);
    }

    /// <summary>What it showed isn't to be done any more.</summary>
    void Leave()
    {
        if (wasTouched || IsTouched) Followed?.Invoke();
        Node.Destroy();
    }

    /// <summary>Who is too early hasn't followed it. Where the hand holds, a finger may have been there before.</summary>
    bool IsTouched => isTime != false && (control
        ? control.PressFrame >= born || isTime == true && control.IsPressed
        : Input.WasTouched || isTime == true && Input.IsPointerDown);

    /// <summary>It may be gone, or scrolled out of sight.</summary>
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
        // On a page that holds the game, only real time goes on.
        var passed = Target.GetInParents<PausesGame>() ? Time.RealDelta : Time.Delta;
        // Who follows it moves the own hand there first.
        waited = Input.WasTouched || !IsThere && Input.IsUsed ? 0 : waited + passed;
        age = IsThere ? age + passed : 0;
        var progress = Math.Clamp((age % (DragRest + DragSeconds) - DragRest) / DragSeconds, 0, 1);
        IsTapping = isTime ?? (drag == default ? age % Seconds > Seconds - PressSeconds : progress is > 0 and < 1);
        lift = Math.Clamp(lift + (isTime == false ? 1 : -1) * Time.Delta / LiftSeconds, 0, 1);
        var position = Canvas.PositionOf(Target);
        var inwards = new Vector2(position.X > 0 ? -1 : 1, position.Y > 0 ? -1 : 1);
        var finger = position + (face ? Low * face.Size.Y : default) + drag * Ease.Smooth(progress) + Lifted * inwards * Ease.Smooth(lift);
        Node.Position2D = finger with { Y = MathF.Max(finger.Y, Palm - World.WindowSize.Y / 2) };
    }

    protected override void Draw(Painter painter)
    {
        if (age == 0 || !IsSeen) return; // It has its place from the second frame on.
        if (IsTapping) DrawRing(painter);
        Demo.DrawHand(painter, default, IsTapping);
    }

    /// <summary>
    /// Around a whole button or piece, so that its sign stays free, and else, or if it is drawn, around the finger. White on dark, as on any
    /// ground.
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
