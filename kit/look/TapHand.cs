namespace Whale.Kit;

/// <summary>
/// A hand in play that tells what to do: it taps a thing and follows it, in the frames in which <see cref="Point"/> is said. In the first
/// one without it is gone.
/// </summary>
sealed class TapHand : Drawable
{
    const float Seconds = 1.2f, PressSeconds = 0.4f;

    /// <summary>Of a drag that is shown again and again: how long it takes, and the hand rests before.</summary>
    const float DragSeconds = 2, DragRest = 0.6f;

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

    public required Node Thing { get; init; }

    /// <summary>Told when the hand goes, after the player has touched what it showed.</summary>
    public Action? Followed { get; init; }

    /// <summary>Of a button, or of a piece on the interface.</summary>
    Drawable? face;
    Control? control;
    int born;
    float age, lift, waited, after;
    bool isAsked, wasTouched;
    bool? isTime;
    Vector2 way;

    public bool IsTapping { get; private set; }

    /// <summary>Whether it has come. One that comes later waits for who does nothing.</summary>
    public bool IsThere => waited >= after;

    /// <param name="page">What the hand lies on.</param>
    public static TapHand At(Node page, Node thing, Action? followed = null) =>
        page.AddChild("Hand").Add(new TapHand { Thing = thing, Followed = followed, Eye = Effects.EyeOf(thing) });

    /// <summary>Keeps it there for this frame. See <see cref="Game.Guide"/>.</summary>
    public void Point(bool? isTime, Vector2 way, float after)
    {
        wasTouched |= IsTouched;
        (isAsked, this.isTime, this.way, this.after) = (true, isTime, way, after);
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
    bool IsSeen => Thing && Thing.IsShown && Thing.GetAbove<Clip>()?.Node.Get<Box>()?.Contains(World.Pointer.OnScreen(Thing)) != false;

    protected override void OnCreate()
    {
        (face, control, born) = (Thing.GetAbove<Cushion>(), Thing.Get<Control>(), Time.Frame);
        if (!face && Thing.GetAbove<Canvas>() && Thing.Get<Drawable>() is { } piece && piece.Size.Y is >= Lowest and <= Highest) face = piece;
    }

    protected override void OnLateUpdate()
    {
        if (!isAsked || !Thing)
        {
            Leave();
            return;
        }
        isAsked = false;
        // On a page that holds the game, only real time goes on.
        var passed = Thing.GetAbove<HoldsGame>() ? Time.RealDelta : Time.Delta;
        // Who follows it moves the own hand there first.
        waited = Input.WasTouched || !IsThere && Input.IsUsed ? 0 : waited + passed;
        age = IsThere ? age + passed : 0;
        var drag = Math.Clamp((age % (DragRest + DragSeconds) - DragRest) / DragSeconds, 0, 1);
        IsTapping = isTime ?? (way == default ? age % Seconds > Seconds - PressSeconds : drag is > 0 and < 1);
        lift = Math.Clamp(lift + (isTime == false ? 1 : -1) * Time.Delta / LiftSeconds, 0, 1);
        var place = Canvas.PlaceOf(Thing);
        var inwards = new Vector2(place.X > 0 ? -1 : 1, place.Y > 0 ? -1 : 1);
        var finger = place + (face ? Low * face.Size.Y : default) + way * Ease.Smooth(drag) + Lifted * inwards * Ease.Smooth(lift);
        Node.Position2D = finger with { Y = MathF.Max(finger.Y, Palm - World.WindowSize.Y / 2) };
    }

    protected override void Draw(Painter painter)
    {
        if (age == 0 || !IsSeen) return; // It has its place from the second frame on.
        if (IsTapping) DrawRing(painter);
        Example.DrawHand(painter, default, IsTapping);
    }

    /// <summary>
    /// Around a whole button or piece, so that its sign stays free, and else, or if it is drawn, around the finger. White on dark, as on any
    /// ground.
    /// </summary>
    void DrawRing(Painter painter)
    {
        var (place, radius) = (Rect.Around(default, new(Width)), Width / 2);
        if (face && way == default)
        {
            place = Sight.OnInterface(face.Node).Moved(-Node.Position2D).Grown(Thickness + Theme.Rise);
            radius = (face is Cushion button ? button.Radius : face.Size.Y / 2) + Thickness + Theme.Rise;
        }
        painter.Rim(place.Grown(Edge), radius + Edge, Thickness + Edge * 2, Theme.Ink);
        painter.Rim(place, radius, Thickness, Theme.White);
    }
}
