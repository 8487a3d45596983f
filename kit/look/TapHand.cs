namespace Whale.Kit;

/// <summary>A hand in play that taps a thing and follows it, as long as it is shown and a tap counts, to tell what to do.</summary>
sealed class TapHand : Drawable
{
    const float Seconds = 1.2f, PressSeconds = 0.4f;

    const float Ring = 120;

    public required Game Game { get; init; }
    public required Node Thing { get; init; }

    /// <summary>Whether it is the moment to tap. If nothing is said, the hand taps again and again.</summary>
    public required Func<bool>? IsTime { get; init; }

    /// <summary>From the middle of the thing to the tip of the finger.</summary>
    public required Func<Vector2>? Beside { get; init; }

    float age;

    public bool IsTapping { get; private set; }

    protected override void OnLateUpdate()
    {
        age += Time.Delta;
        IsTapping = IsTime?.Invoke() ?? age % Seconds > Seconds - PressSeconds;
        if (Thing) Node.Position2D = Canvas.PlaceOf(Thing) + (Beside?.Invoke() ?? default);
    }

    protected override void Draw(Painter painter)
    {
        if (!Thing || !Thing.IsShown || Game.IsResting) return;
        if (IsTapping) painter.Rim(Rect.Around(default, new(Ring)), Ring / 2, 10, Theme.White);
        Example.DrawHand(painter, default, IsTapping);
    }
}
