namespace Whale.Dichoptic.CardPairs;

/// <summary>The hand taps two cards that are alike, and they disappear.</summary>
sealed class CardDemo : Demo
{
    static readonly Art[] Animals = [Art.Emoji("panda"), Art.Emoji("frog"), Art.Emoji("panda"), Art.Emoji("fox")];

    /// <summary>Indices of the two cards that are alike, in the order in which the hand taps them.</summary>
    static readonly int[] PairIndices = [0, 2];

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Theme.Mist);

        // The hand taps once in each repetition of the demo.
        var tapIndex = Repetition % PairIndices.Length;
        var tapCount = PressProgress > 0 ? tapIndex + 1 : tapIndex;
        var isAfterTap = PressProgress == 1;
        var isPairFound = tapCount == PairIndices.Length && isAfterTap;
        for (var card = 0; card < Animals.Length; card++)
        {
            var indexInPair = Array.IndexOf(PairIndices, card);
            var isInPair = indexInPair >= 0;
            if (isInPair && isPairFound) continue;
            var isTapped = isInPair && indexInPair < tapCount;
            var area = Rect.Around(PositionOf(card), new(196));
            LlkAnimalCard.Draw(painter, area, Animals[card], Theme.Blue, isSelected: isTapped);
        }
        DrawHand(painter, PositionOf(PairIndices[tapIndex]) - new Vector2(0, 30));
    }

    static Vector2 PositionOf(int card)
    {
        var middleCard = (Animals.Length - 1) / 2f;
        return new((card - middleCard) * 212, 8);
    }
}
