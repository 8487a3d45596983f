namespace Whale.PlacementPuzzles.MemoryCards;

/// <summary>Four cards are shown, and then turned face down. The guide hand uncovers two matching cards.</summary>
sealed class PairDemo : Demo
{
    static readonly Art[] Cards = [Art.Emoji("cat-face"), Art.Emoji("panda"), Art.Emoji("frog"), Art.Emoji("panda")];

    /// <summary>Indices of the two matching cards, in the order in which the guide hand uncovers them.</summary>
    static readonly int[] Pair = [1, 3];

    protected override void Draw(Painter painter)
    {
        var turn = Repetition % Pair.Length;
        painter.RoundedRect(Area, Theme.Radius, Theme.Mist);
        for (var card = 0; card < Cards.Length; card++)
        {
            var order = Array.IndexOf(Pair, card);
            var isUncovered = order >= 0 && (order < turn || order == turn && LoopProgress > 0.5f);
            var isSeen = isUncovered || turn == 0 && LoopProgress < 0.25f;
            FcCard.Draw(painter, Rect.Around(PositionOf(card), new(180)), isSeen ? Cards[card] : null);
        }
        DrawHand(painter, PositionOf(Pair[turn]) - new Vector2(0, 30));
    }

    static Vector2 PositionOf(int card) => new((card - 1.5f) * 210, 10);
}
