namespace Whale.Dichoptic.PairElimination;

/// <summary>The hand taps two animals that are alike, and they go aboard the ship.</summary>
sealed class ShipDemo : Demo
{
    /// <summary>The animals in the demo, as indices in <see cref="Animals.All"/>.</summary>
    static readonly int[] AnimalTypes = [8, 3, 7, 8];

    // Indices in AnimalTypes of the two animals that are alike.
    const int FirstFrog = 0;
    const int SecondFrog = 3;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Theme.Mist);
        painter.Draw(Props.Ship, Rect.Around(new(210, 0), new(266, 374)));

        // The hand alternately taps the first and the second frog.
        var isSecondTap = Repetition % 2 == 1;
        var hasTapBegun = PressProgress > 0;
        var hasTapEnded = PressProgress == 1;
        var isPairAboard = isSecondTap && hasTapEnded;
        if (isPairAboard)
        {
            // As in the game, the pair merges into one animal.
            var frog = Animals.All[AnimalTypes[FirstFrog]];
            var firstWindow = Rect.Around(new(156, 149), new(44));
            painter.Draw(frog, firstWindow);
        }
        for (var i = 0; i < AnimalTypes.Length; i++)
        {
            var isFrog = i is FirstFrog or SecondFrog;
            if (isFrog && isPairAboard) continue;
            var isSelected = i switch
            {
                FirstFrog => isSecondTap || hasTapBegun,
                SecondFrog => isSecondTap && hasTapBegun,
                _ => false,
            };
            DxAnimal.Draw(painter, Rect.Around(PositionOf(i), new(140)), AnimalTypes[i], isSelected);
        }
        var tappedAnimal = isSecondTap ? SecondFrog : FirstFrog;
        DrawHand(painter, PositionOf(tappedAnimal) - new Vector2(0, 20));
    }

    /// <summary>Returns the position of an animal. The animals stand in two rows of two.</summary>
    static Vector2 PositionOf(int index)
    {
        var column = index % 2;
        var row = index / 2;
        return new(-320 + column * 170, 85 - row * 170);
    }
}
