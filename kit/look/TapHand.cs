namespace Whale.Kit;

/// <summary>A hand in play that taps a thing and follows it, as long as it is shown and a tap counts, to tell what to do.</summary>
sealed class TapHand : Drawable
{
    const float Seconds = 1.2f, PressSeconds = 0.4f;

    /// <summary>From the middle of a button to the finger, in heights of the button, so that its sign is seen.</summary>
    static readonly Vector2 Low = new(0.16f, -0.2f);

    /// <summary>Of the ring around what the finger taps, in points.</summary>
    const float Width = 120, Thickness = 12, Edge = 4;

    /// <summary>In which it hides while no tap counts.</summary>
    public Game? Game { get; init; }

    public required Node Thing { get; init; }

    /// <summary>Whether it is the moment to tap. If nothing is said, the hand taps again and again.</summary>
    public Func<bool>? IsTime { get; init; }

    /// <summary>How far the finger is from where it taps.</summary>
    public Func<Vector2>? Beside { get; init; }

    Cushion? button;
    float age;

    public bool IsTapping { get; private set; }

    protected override void OnCreate() => button = Thing.Get<Cushion>();

    protected override void OnLateUpdate()
    {
        if (!Thing)
        {
            Node.Destroy();
            return;
        }
        age += Time.Delta;
        IsTapping = IsTime?.Invoke() ?? age % Seconds > Seconds - PressSeconds;
        Node.Position2D = Canvas.PlaceOf(Thing) + (button ? Low * button.Size.Y : default) + (Beside?.Invoke() ?? default);
    }

    protected override void Draw(Painter painter)
    {
        if (!Thing || !Thing.IsShown || (Game && Game.IsResting)) return;
        if (IsTapping) DrawRing(painter);
        Example.DrawHand(painter, default, IsTapping);
    }

    /// <summary>Around a whole button, so that its sign stays free, and else around the finger. White on dark, as on any ground.</summary>
    void DrawRing(Painter painter)
    {
        var (place, radius) = (Rect.Around(default, new(Width)), Width / 2);
        if (button)
        {
            place = Sight.OnInterface(Thing).Moved(-Node.Position2D).Grown(Thickness + Theme.Rise);
            radius = button.Radius + Thickness + Theme.Rise;
        }
        painter.Rim(place.Grown(Edge), radius + Edge, Thickness + Edge * 2, Theme.Ink);
        painter.Rim(place, radius, Thickness, Theme.White);
    }
}
