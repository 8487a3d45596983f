namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>The guide hand drags the last shape into the gap. The shape floats above the finger, as in the game.</summary>
sealed class FittingDemo : Demo
{
    const float Tile = 92;
    static readonly Tiling Squares = new(LevelType.Square);
    static readonly Vector2 Corner = new(-310, 92), Tray = new(200, 46);
    static readonly Cell[] Gap = [new(2, 0), new(2, 1), new(1, 1)];

    /// <summary>Offset from the top left cell to the middle of the gap.</summary>
    static readonly Vector2 Center = Squares.Around(Gap).Center * Tile;

    public override bool AppearsWhenIdle => false;

    protected override float PressSeconds => 1.1f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#8CCDE8"));
        for (var i = 0; i < 9; i++)
        {
            var cell = new Cell(i % 3, i / 3);
            var color = Gap.Contains(cell) ? Theme.White : cell.Y == 2 ? Theme.Blue : Theme.Amber;
            Draw(painter, cell, Corner, color);
        }
        var lift = new Vector2(0, Tile * MathF.Min(1, PressProgress * 6));
        var finger = Vector2.Lerp(Tray, Corner - new Vector2(0, Tile), Ease.InOut(PressProgress));
        var corner = finger + lift;
        foreach (var cell in Gap) Draw(painter, cell, corner, Theme.Coral);
        ShapeObject.DrawFace(painter, Squares, Gap[1], corner + Squares.PositionOf(Gap[1]) * Tile, Tile, PressProgress < 1 ? Props.Face : Props.GladFace);
        painter.SetOrigin(default);
        DrawHand(painter, finger + Center);
    }

    static void Draw(Painter painter, Cell cell, Vector2 corner, Color color)
    {
        ShapeObject.DrawTile(painter, Squares, cell, corner + Squares.PositionOf(cell) * Tile, Tile, color);
        painter.SetOrigin(default);
    }
}
