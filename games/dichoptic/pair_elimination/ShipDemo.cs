namespace Whale.Dichoptic.PairElimination;

/// <summary>The hand taps two animals that are alike, and they go aboard the ship.</summary>
sealed class ShipDemo : Demo
{
    /// <summary>The animals in the demo, as indices in <see cref="Animals.All"/>.</summary>
    static readonly int[] AnimalTypes = [8, 3, 7, 8];

    /// <summary>Indices in <see cref="AnimalTypes"/> of the two animals that are alike, in the order in which the hand taps them.</summary>
    static readonly int[] PairIndices = [0, 3];

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Theme.Mist);
        painter.Draw(Props.Ship, Rect.Around(new(210, 0), new(266, 374)));

        // The hand taps once in each repetition of the demo.
        var tapIndex = Repetition % PairIndices.Length;
        var tapCount = PressProgress > 0 ? tapIndex + 1 : tapIndex;
        var isAfterTap = PressProgress == 1;
        var isPairAboard = tapCount == PairIndices.Length && isAfterTap;
        if (isPairAboard)
        {
            // As in the game, the pair merges into one animal.
            var animalType = AnimalTypes[PairIndices[0]];
            var firstWindow = Rect.Around(new(156, 149), new(44));
            painter.Draw(Animals.All[animalType], firstWindow);
        }
        for (var i = 0; i < AnimalTypes.Length; i++)
        {
            var indexInPair = Array.IndexOf(PairIndices, i);
            var isInPair = indexInPair >= 0;
            if (isInPair && isPairAboard) continue;
            var isTapped = isInPair && indexInPair < tapCount;
            DxAnimal.Draw(painter, Rect.Around(PositionOf(i), new(140)), AnimalTypes[i], isSelected: isTapped);
        }
        DrawHand(painter, PositionOf(PairIndices[tapIndex]) - new Vector2(0, 20));
    }

    /// <summary>Returns the position of an animal. The animals stand in two rows of two.</summary>
    static Vector2 PositionOf(int index)
    {
        var column = index % 2;
        var row = index / 2;
        return new(-320 + column * 170, 85 - row * 170);
    }
}
