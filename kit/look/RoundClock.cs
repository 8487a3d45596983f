namespace Whale.Kit;

/// <summary>
/// A countdown clock for a round. It turns red and blinks near the end, and then calls the method that was passed to <see cref="Begin"/>.
/// </summary>
public sealed class RoundClock : Component
{
    /// <summary>The clock blinks when fewer than this many seconds are left.</summary>
    const float BlinkingSeconds = 10;

    Label text = null!;
    Action? end;

    /// <summary>Remaining seconds. The game can add or subtract time.</summary>
    public float SecondsLeft { get; set; }

    /// <summary>The clock turns red when this many seconds are left.</summary>
    public required float WarnsAt { get; init; }

    /// <summary>Returns the text for the remaining seconds.</summary>
    public required Func<float, string> Format { get; init; }

    /// <summary>Starts the clock, or starts it again. When the round ends, the <see cref="Game"/> stops it.</summary>
    /// <param name="end">Called when the time is up.</param>
    public void Begin(float seconds, Action end)
    {
        SecondsLeft = seconds;
        this.end = end;
        Resume();
        UpdateText();
    }

    /// <summary>Stops the clock until <see cref="Resume"/> is called.</summary>
    public void Stop() => IsEnabled = false;

    public void Resume() => IsEnabled = true;

    protected override void OnCreate() => text = Node.Get<Label>()!;

    protected override void OnUpdate()
    {
        if (end == null) return;
        var previousSecondsLeft = SecondsLeft;
        SecondsLeft = MathF.Max(0, SecondsLeft - Time.Delta);
        UpdateText();
        var isTimeToWarn = previousSecondsLeft > WarnsAt && SecondsLeft <= WarnsAt;
        if (isTimeToWarn) Warn();
        if (SecondsLeft > 0) return;
        Stop();
        end();
    }

    /// <summary>Draws attention to the remaining time, with a sound and a short pulse.</summary>
    void Warn()
    {
        Sound.Play(Sounds.Clock);
        Node.PunchScale();
    }

    /// <summary>Shows the remaining time, which turns red near the end. While it blinks, it is white for half of each second.</summary>
    void UpdateText()
    {
        text.Text = Format(SecondsLeft);
        var isBlinking = SecondsLeft is > 0 and < BlinkingSeconds;
        var isInWhiteHalfOfSecond = isBlinking && SecondsLeft % 1 < 0.5f;
        var isNearEnd = SecondsLeft <= WarnsAt;
        var isRed = isNearEnd && !isInWhiteHalfOfSecond;
        text.Tint = isRed ? Theme.Red : Theme.White;
    }
}
