namespace Whale.Kit;

/// <summary>Animates a panel when it opens.</summary>
sealed class Entrance : Component
{
    Vector2 size;

    public required Node Card { get; init; }

    protected override void OnEnable()
    {
        Effects.RemoveFloatingTexts(World);
        Card.StopTweens();
        Card.UniformScale = 0.9f;
        Card.ScaleTo(1, 0.25f).Ease(Ease.OutBack).InRealTime();
    }

    protected override void OnLateUpdate()
    {
        if (Card.Get<Box>()!.Size is var now && now == size) return;
        size = now;
        if (size.X > Screen.Size.X || size.Y > Screen.Size.Y)
            Log.Error($"The panel \"{Node.Name}\" is larger ({size.X:0} x {size.Y:0} points) than the screen ({Screen.Size.X} x {Screen.Size.Y}). Use a Row, a List or a second page.");
        if (size.X / 2 > Screen.Size.X / 2 - Theme.Margin - Theme.ClockWidth) KeepUnderTopRow();
    }

    /// <summary>Moves a wide card down, so that the clock in the upper right corner doesn't cover it.</summary>
    void KeepUnderTopRow()
    {
        const float gap = 16, top = Screen.Height / 2 - Theme.TopRow - Theme.ControlHeight / 2 - gap;
        var lowest = (size.Y - Screen.Height) / 2 + gap;
        Card.At(0, MathF.Min(0, MathF.Max(lowest, top - size.Y / 2)));
    }
}
