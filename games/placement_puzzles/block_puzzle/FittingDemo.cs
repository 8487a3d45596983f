namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>The guide hand drags the last shape into the gap. The shape floats above the finger, as in the game.</summary>
sealed class FittingDemo : Demo
{
    /// <summary>Width of a tile.</summary>
    const float Tile = 92;

    static readonly Tiling Squares = new(LevelType.Square);

    /// <summary>Position of the top left cell of the board.</summary>
    static readonly Vector2 BoardCorner = new(-310, 92);

    /// <summary>Position of the shape's top left cell in the tray.</summary>
    static readonly Vector2 TrayCorner = new(200, 46);

    static readonly Cell[] Gap = [new(2, 0), new(2, 1), new(1, 1)];

    /// <summary>Offset from the top left cell to the middle of the gap.</summary>
    static readonly Vector2 GapCenter = Squares.BoundsOf(Gap).Center * Tile;

    public override bool AppearsWhenIdle => false;

    protected override float PressSeconds => 1.1f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#8CCDE8"));
        for (var y = 0; y < 3; y++)
        {
            for (var x = 0; x < 3; x++)
            {
                var cell = new Cell(x, y);
                var shapeColor = y == 2 ? Theme.Blue : Theme.Amber;
                DrawTile(painter, cell, BoardCorner, Gap.Contains(cell) ? Theme.White : shapeColor);
            }
        }

        // The shape rises above the finger at the beginning of the drag.
        var lift = new Vector2(0, Tile * MathF.Min(1, PressProgress * 6));
        var fingerCorner = Vector2.Lerp(TrayCorner, BoardCorner - new Vector2(0, Tile), Ease.InOut(PressProgress));
        var shapeCorner = fingerCorner + lift;
        foreach (var cell in Gap) DrawTile(painter, cell, shapeCorner, Theme.Coral);

        var faceCell = Gap[1];
        var face = PressProgress < 1 ? Props.Face : Props.GladFace;
        ShapeObject.DrawFace(painter, Squares, faceCell, shapeCorner + Squares.PositionOf(faceCell) * Tile, Tile, face);
        painter.SetOrigin(default);
        DrawHand(painter, fingerCorner + GapCenter);
    }

    /// <param name="corner">Position of the cell in the first column and row.</param>
    static void DrawTile(Painter painter, Cell cell, Vector2 corner, Color color)
    {
        ShapeObject.DrawTile(painter, Squares, cell, corner + Squares.PositionOf(cell) * Tile, Tile, color);
        painter.SetOrigin(default);
    }
}
