namespace Whale.Kit;

/// <summary>Counts a round down and ends it. Near the end the time turns red and blinks.</summary>
public sealed class Clock : Component
{
    /// <summary>The time blinks when fewer than this many seconds are left.</summary>
    const float Last = 10;

    Label text = null!;
    Action? end;

    /// <summary>Seconds left. A game may add or subtract some.</summary>
    public float Left { get; set; }

    public required float WarnsAt { get; init; }
    public required Func<float, string> Written { get; init; }

    public void Begin(float seconds, Action end)
    {
        (Left, this.end) = (seconds, end);
        Resume();
        Show();
    }

    /// <summary>Stops the clock, at the end of a level or for a while.</summary>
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

    /// <summary>Draws attention to the time, for a child whose eyes are on the game.</summary>
    void Warn()
    {
        Sound.Play(Sounds.Clock);
        Node.Pop();
    }

    void Show()
    {
        text.Text = Written(Left);
        var isOut = Left is > 0 and < Last && Left % 1 < 0.5f;
        text.Tint = Left <= WarnsAt && !isOut ? Theme.Red : Theme.White;
    }
}
