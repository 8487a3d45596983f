namespace Whale.Dichoptic.CardPairs;

/// <summary>The hand taps two cards that are alike, and they disappear.</summary>
sealed class CardDemo : Demo
{
    static readonly Art[] Cards = [Art.Emoji("panda"), Art.Emoji("frog"), Art.Emoji("panda"), Art.Emoji("fox")];

    /// <summary>Indices of the two cards that are alike, in the order in which the hand taps them.</summary>
    static readonly int[] Pair = [0, 2];

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Theme.Mist);
        var tapped = Repetition % 2 + (PressProgress > 0 ? 1 : 0);
        for (var card = 0; card < Cards.Length; card++)
        {
            var order = Array.IndexOf(Pair, card);
            var isGone = order >= 0 && tapped == 2 && PressProgress == 1;
            if (!isGone) LlkAnimalCard.Draw(painter, Rect.Around(PositionOf(card), new(196)), Cards[card], Theme.Blue, order >= 0 && order < tapped);
        }
        DrawHand(painter, PositionOf(Pair[Repetition % 2]) - new Vector2(0, 30));
    }

    static Vector2 PositionOf(int card) => new((card - 1.5f) * 212, 8);
}
