namespace Whale.Kit;

/// <summary>
/// A countdown clock for a round. It turns red and blinks near the end, and then calls the method that was passed to <see cref="Begin"/>.
/// </summary>
public sealed class Clock : Component
{
    /// <summary>The clock blinks when fewer than this many seconds are left.</summary>
    const float Last = 10;

    Label text = null!;
    Action? end;

    /// <summary>Remaining seconds. The game can add or subtract time.</summary>
    public float Left { get; set; }

    public required float WarnsAt { get; init; }
    public required Func<float, string> Format { get; init; }

    public void Begin(float seconds, Action end)
    {
        (Left, this.end) = (seconds, end);
        Resume();
        Show();
    }

    /// <summary>Stops the clock until <see cref="Resume"/> is called.</summary>
    public void Stop() => IsEnabled = false;

    public void Resume() => IsEnabled = true;

    protected override void OnCreate() => text = Node.Get<Label>()!;

    protected override void OnUpdate()
    {
        if (end == null) return;
        var before = Left;
        Left = MathF.Max(0, Left - Time.Delta);
        Show();
        if (before > WarnsAt && Left <= WarnsAt) Warn();
        if (Left > 0) return;
        Stop();
        end();
    }

    /// <summary>Draws attention to the remaining time, with a sound and a short pulse.</summary>
    void Warn()
    {
        Sound.Play(Sounds.Clock);
        Node.Pop();
    }

    void Show()
    {
        text.Text = Format(Left);
        var isOut = Left is > 0 and < Last && Left % 1 < 0.5f;
        text.Tint = Left <= WarnsAt && !isOut ? Theme.Red : Theme.White;
    }
}
