namespace Whale.MatchPuzzles.FruitLink;

/// <summary>The guide hand links three apples, and they wake up.</summary>
sealed class WakingDemo : Demo
{
    const float CellSize = 150;
    static readonly int[] Fruits = [1, 0, 3, 0, 4, 0, 2, 1];
    static readonly int[] Path = [1, 3, 5];

    /// <summary>The demo doesn't appear during a round, because the guide hand on the board already shows what to do.</summary>
    public override bool AppearsWhenIdle => false;

    protected override float PressSeconds => 1;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#CFEFC0"));
        for (var i = 0; i < Fruits.Length; i++)
        {
            var isAwake = Array.IndexOf(Path, i) is var step and >= 0 && PressProgress > 0 && step <= PressProgress * 2;
            SglFruit.Draw(painter, Rect.Around(PositionOf(i), new(isAwake ? 136 : 120)), Fruits[i], isAwake);
        }
        DrawLinking(painter, CellSize, [.. Path.Select(PositionOf)]);
    }

    static Vector2 PositionOf(int fruit) => new((fruit / 2 - 1.5f) * CellSize, (fruit % 2 - 0.5f) * CellSize);
}
