namespace Whale.Kit;

/// <summary>
/// Animates a panel when it opens. Moves a wide card down, so that the clock doesn't cover it. Logs an error if the card is too large for
/// the screen.
/// </summary>
sealed class Entrance : Component
{
    Vector2 cardSize;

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
        var newSize = Card.Get<Box>()!.Size;
        if (newSize == cardSize) return;
        cardSize = newSize;

        var fitsOnScreen = cardSize.X <= Screen.Size.X && cardSize.Y <= Screen.Size.Y;
        if (!fitsOnScreen)
        {
            Log.Error($"The panel \"{Node.Name}\" is larger ({cardSize.X:0} x {cardSize.Y:0} points) than the screen "
                + $"({Screen.Size.X} x {Screen.Size.Y}). Use a Row, a List or a second page.");
        }

        var widthBesideClock = Screen.Size.X - (Theme.Margin + Theme.ClockWidth) * 2;
        if (cardSize.X > widthBesideClock) KeepUnderTopRow();
    }

    /// <summary>Moves a wide card down, so that the clock in the upper right corner doesn't cover it.</summary>
    void KeepUnderTopRow()
    {
        const float gap = 16;
        const float undersideOfTopRow = Screen.Height / 2 - Theme.TopRowHeight;
        var centerUnderTopRow = undersideOfTopRow - gap - cardSize.Y / 2;
        // At this position, relative to the centre of the screen, the card almost touches the lower edge. So a tall card covers a part of
        // the top row.
        var lowestCenter = (cardSize.Y - Screen.Height) / 2 + gap;
        var newCenter = MathF.Max(centerUnderTopRow, lowestCenter); // the higher position of the two
        // If the card already fits under the top row, it stays in the middle of the screen.
        Card.At(0, MathF.Min(0, newCenter));
    }
}
