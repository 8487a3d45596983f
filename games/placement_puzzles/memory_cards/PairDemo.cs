namespace Whale.PlacementPuzzles.MemoryCards;

/// <summary>Four cards are shown, and then turned face down. The guide hand uncovers two matching cards.</summary>
sealed class PairDemo : Demo
{
    static readonly Art[] Cards = [Art.Emoji("cat-face"), Art.Emoji("panda"), Art.Emoji("frog"), Art.Emoji("panda")];

    /// <summary>Indices of the two matching cards, in the order in which the guide hand uncovers them.</summary>
    static readonly int[] Pair = [1, 3];

    protected override void Draw(Painter painter)
    {
        // Number of matching cards that the hand has uncovered in earlier repetitions.
        var uncoveredCount = Repetition % Pair.Length;
        var isShowingAll = uncoveredCount == 0 && LoopProgress < 0.25f;
        painter.RoundedRect(Area, Theme.Radius, Theme.Mist);
        for (var card = 0; card < Cards.Length; card++)
        {
            var isVisible = isShowingAll || IsUncovered(card);
            FcCard.Draw(painter, Rect.Around(PositionOf(card), new(180)), isVisible ? Cards[card] : null);
        }
        DrawHand(painter, PositionOf(Pair[uncoveredCount]) - new Vector2(0, 30));

        bool IsUncovered(int card)
        {
            var order = Array.IndexOf(Pair, card);
            if (order < 0) return false;
            var isUncoveredNow = order == uncoveredCount && PressProgress == 1;
            return order < uncoveredCount || isUncoveredNow;
        }
    }

    static Vector2 PositionOf(int card) => new((card - 1.5f) * 210, 10);
}
