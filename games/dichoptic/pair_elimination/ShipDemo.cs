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
        var tapped = Repetition % 2 + (PressProgress > 0 ? 1 : 0);
        var isAboard = tapped == 2 && PressProgress == 1;
        if (isAboard) painter.Draw(Animals.All[Shown[0]], Rect.Around(new(156, 149), new(44)));
        for (var i = 0; i < Shown.Length; i++)
        {
            var order = Array.IndexOf(Pair, i);
            if (order < 0 || !isAboard) DxAnimal.Draw(painter, Rect.Around(PositionOf(i), new(140)), Shown[i], order >= 0 && order < tapped);
        }
        DrawHand(painter, PositionOf(Pair[Repetition % 2]) - new Vector2(0, 20));
    }

    static Vector2 PositionOf(int index) => new(-320 + index % 2 * 170, 85 - index / 2 * 170);
}
