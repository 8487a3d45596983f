namespace Whale.Dichoptic.CardPairs;

/// <summary>The hand taps two cards that are alike, and they disappear.</summary>
sealed class CardDemo : Demo
{
    static readonly Art[] Animals = [Art.Emoji("panda"), Art.Emoji("frog"), Art.Emoji("panda"), Art.Emoji("fox")];

    // Indices of the two cards that are alike.
    const int FirstPanda = 0;
    const int SecondPanda = 2;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Theme.Mist);

        // The hand alternately taps the first and the second panda.
        var isSecondTap = Repetition % 2 == 1;
        var hasTapBegun = PressProgress > 0;
        var hasTapEnded = PressProgress == 1;
        var isPairFound = isSecondTap && hasTapEnded;
        for (var card = 0; card < Animals.Length; card++)
        {
            var isPanda = card is FirstPanda or SecondPanda;
            if (isPanda && isPairFound) continue;
            var isSelected = card switch
            {
                FirstPanda => isSecondTap || hasTapBegun,
                SecondPanda => isSecondTap && hasTapBegun,
                _ => false,
            };
            var area = Rect.Around(PositionOf(card), new(196));
            LlkAnimalCard.Draw(painter, area, Animals[card], Theme.Blue, isSelected);
        }
        var tappedCard = isSecondTap ? SecondPanda : FirstPanda;
        DrawHand(painter, PositionOf(tappedCard) - new Vector2(0, 30));
    }

    static Vector2 PositionOf(int card)
    {
        var middleCard = (Animals.Length - 1) / 2f;
        return new((card - middleCard) * 212, 8);
    }
}
