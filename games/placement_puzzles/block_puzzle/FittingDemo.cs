namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>The guide hand drags the last shape into the gap. The shape floats above the finger, as in the game.</summary>
sealed class FittingDemo : Demo
{
    const float TileWidth = 92;

    static readonly Tiling Squares = new(LevelType.Square);

    /// <summary>The cells of the board that the dragged shape fills at the end.</summary>
    static readonly Cell[] Gap = [new(2, 0), new(2, 1), new(1, 1)];

    /// <summary>Position of the board's top left cell.</summary>
    static readonly Vector2 BoardCorner = new(-310, 92);

    /// <summary>
    /// Position that the board's top left cell would have if the board were moved until its gap lay under the shape in the tray.
    /// </summary>
    static readonly Vector2 TrayCorner = new(200, 46);

    /// <summary>Offset from the board's top left cell to the middle of the gap.</summary>
    static readonly Vector2 GapCenter = Squares.BoundsOf(Gap).Center * TileWidth;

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
                var colorOfPlacedShape = y == 2 ? Theme.Blue : Theme.Amber;
                DrawTile(painter, cell, BoardCorner, Gap.Contains(cell) ? Theme.White : colorOfPlacedShape);
            }
        }

        // The shape rises above the finger at the beginning of the drag, so the finger stops below the gap.
        var fullLift = new Vector2(0, TileWidth);
        var lift = new Vector2(0, TileWidth * MathF.Min(1, PressProgress * 6));
        var cornerWithoutLift = Vector2.Lerp(TrayCorner, BoardCorner - fullLift, Ease.InOut(PressProgress));
        var shapeCorner = cornerWithoutLift + lift;
        foreach (var cell in Gap) DrawTile(painter, cell, shapeCorner, Theme.Coral);

        var faceCell = Gap[1];
        var face = PressProgress < 1 ? Props.Face : Props.GladFace;
        ShapeObject.DrawFace(painter, Squares, faceCell, shapeCorner + Squares.PositionOf(faceCell) * TileWidth, TileWidth, face);
        DrawHand(painter, cornerWithoutLift + GapCenter);
    }

    /// <param name="corner">Position of the cell in the first column and row.</param>
    static void DrawTile(Painter painter, Cell cell, Vector2 corner, Color color) =>
        ShapeObject.DrawTile(painter, Squares, cell, corner + Squares.PositionOf(cell) * TileWidth, TileWidth, color);
}
