namespace Whale.Kit;

/// <summary>Counts a round down and ends it. Near the end its time is red and blinks.</summary>
public sealed class Clock : Component
{
    /// <summary>Seconds left in which it blinks.</summary>
    const float Last = 10;

    Label text = null!;
    Action? end;

    /// <summary>Seconds. A game may give some as a present, or take them away.</summary>
    public float Left { get; set; }

    public required float WarnsAt { get; init; }
    public required Func<float, string> Written { get; init; }

    public void Begin(float seconds, Action end)
    {
        (Left, this.end) = (seconds, end);
        Resume();
        Show();
    }

    /// <summary>Holds it, at the end of a level or for a while.</summary>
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

    /// <summary>For a child whose eyes are on the game.</summary>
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
