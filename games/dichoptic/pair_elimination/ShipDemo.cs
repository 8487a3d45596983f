namespace Whale.Dichoptic.PairElimination;

/// <summary>The hand taps two animals that are alike, and they go aboard the ship.</summary>
sealed class ShipDemo : Demo
{
    /// <summary>Animals in the demo, as indices in <see cref="Animals.All"/>.</summary>
    static readonly int[] Shown = [8, 3, 7, 8];

    /// <summary>Indices of the two animals that are alike, in the order in which the hand taps them.</summary>
    static readonly int[] Pair = [0, 3];

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Theme.Mist);
        painter.Draw(Props.Ship, Rect.Around(new(210, 0), new(266, 374)));

        // The hand taps once in each repetition of the demo.
        var tappedNow = Repetition % Pair.Length;
        var tapCount = PressProgress > 0 ? tappedNow + 1 : tappedNow;
        var isPairAboard = tapCount == Pair.Length && PressProgress == 1;
        if (isPairAboard) painter.Draw(Animals.All[Shown[Pair[0]]], Rect.Around(new(156, 149), new(44)));
        for (var i = 0; i < Shown.Length; i++)
        {
            var indexInPair = Array.IndexOf(Pair, i);
            var isInPair = indexInPair >= 0;
            if (isInPair && isPairAboard) continue;
            DxAnimal.Draw(painter, Rect.Around(PositionOf(i), new(140)), Shown[i], isSelected: isInPair && indexInPair < tapCount);
        }
        DrawHand(painter, PositionOf(Pair[tappedNow]) - new Vector2(0, 20));
    }

    /// <summary>Returns the position of an animal. The animals stand in two rows of two.</summary>
    static Vector2 PositionOf(int index) => new(-320 + index % 2 * 170, 85 - index / 2 * 170);
}
