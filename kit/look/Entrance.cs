namespace Whale.Kit;

/// <summary>
/// Animates a panel when it opens. On a page of a game, keeps its card clear of the back button and the clock. Logs an error if the card is
/// too large for the screen.
/// </summary>
sealed class Entrance : Component
{
    /// <summary>Smallest distance of a large card from the back button, the clock and the lower edge of the screen.</summary>
    const float Gap = 16;

    const float SlideSeconds = 0.35f;

    Vector2 cardSize;

    /// <summary>Position that the scene has given the card. Unknown until the panel first opens.</summary>
    Vector2? scenePosition;

    /// <summary>Scale at which the card leaves the back button and the clock free. It is 1 for most cards.</summary>
    float fittingScale = 1;

    /// <summary>Grows to 1 while the panel opens.</summary>
    float openingScale;

    public required Node Card { get; init; }

    protected override void OnEnable()
    {
        Effects.RemoveFloatingTexts(World);
        Card.StopTweens();
        openingScale = 0.9f;
        Card.Animate(from: openingScale, to: 1, seconds: 0.25f, scale => openingScale = scale).Ease(Ease.OutBack).InRealTime();
    }

    /// <summary>Lets the card slide in from one side of the screen. The player can already use its buttons at their final place.</summary>
    /// <param name="from">-1 for the left side, and 1 for the right one.</param>
    public void SlideIn(int from)
    {
        var startX = from * Screen.Size.X;
        Card.EffectOffset = new(startX, 0); // The animation begins only in the next frame.
        Card.Animate(startX, to: 0, SlideSeconds, x => Card.EffectOffset = new(x, 0)).Ease(Ease.Out).InRealTime();
    }

    protected override void OnLateUpdate() => PlaceCard();

    /// <summary>
    /// Gives the card its size and its position. Call this when the panel opens, because OnLateUpdate isn't called in the first frame of a
    /// new component.
    /// </summary>
    public void PlaceCard()
    {
        Card.Get<Layout>()!.Arrange(); // Without this, a new card would be drawn once in the wrong place, because its size isn't known yet.
        var newSize = Card.Get<Box>()!.Size;
        if (newSize != cardSize)
        {
            cardSize = newSize;
            CheckSize();
            var isPageOfGame = Node.GetInParents<Pages>() != null;
            if (isPageOfGame) FitBesideTopRow();
        }
        Card.UniformScale = fittingScale * openingScale;
    }

    void CheckSize()
    {
        var fitsOnScreen = cardSize.X <= Screen.Size.X && cardSize.Y <= Screen.Size.Y;
        if (fitsOnScreen) return;
        Log.Error($"The panel \"{Node.Name}\" is larger ({cardSize.X:0} x {cardSize.Y:0} points) than the screen "
            + $"({Screen.Size.X} x {Screen.Size.Y}). Use a Row, a List or a second page.");
    }

    /// <summary>
    /// Keeps the card clear of the back button and the clock. A narrow card fits between them, and a low one under them. A card that is
    /// neither shrinks until it fits in one of the two ways.
    /// </summary>
    void FitBesideTopRow()
    {
        var widthBesideClock = Screen.Size.X - (Theme.Margin + Theme.ClockWidth + Gap) * 2;
        const float heightUnderTopRow = Screen.Height - Theme.TopRowHeight - Gap * 2;
        var scaleBesideClock = widthBesideClock / cardSize.X;
        var scaleUnderTopRow = heightUnderTopRow / cardSize.Y;
        fittingScale = MathF.Min(1, MathF.Max(scaleBesideClock, scaleUnderTopRow));

        // A card that fits between the button and the clock stays where the scene has placed it.
        scenePosition ??= Card.LocalPosition2D;
        var isBesideClock = fittingScale <= scaleBesideClock;
        Card.LocalPosition2D = isBesideClock ? scenePosition.Value : new(0, CenterUnderTopRow());
    }

    /// <summary>Returns the y coordinate for the centre of a card under the top row. A low card stays in the middle.</summary>
    float CenterUnderTopRow()
    {
        var height = cardSize.Y * fittingScale;
        const float undersideOfTopRow = Screen.Height / 2 - Theme.TopRowHeight;
        var highestCenter = undersideOfTopRow - Gap - height / 2;
        return MathF.Min(0, highestCenter);
    }
}
