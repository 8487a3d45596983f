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
    /// Position of the dragged shape in the tray. The shape consists of the cells of the <see cref="Gap"/>, and its position is that of the
    /// cell (0, 0). So it fills the gap when its position is the <see cref="BoardCorner"/>.
    /// </summary>
    static readonly Vector2 TrayPosition = new(200, 46);

    /// <summary>Offset from the board's top left cell to the middle of the gap.</summary>
    static readonly Vector2 GapCenter = Squares.BoundsOf(Gap).Center * TileWidth;

    public override bool ReappearsDuringRound => false;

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

        // At the beginning of the drag, the shape rises from the finger until it floats above it.
        var lift = new Vector2(0, TileWidth * MathF.Min(1, PressProgress * 6));
        var finalLift = new Vector2(0, TileWidth);
        // The finger stops below the gap, so that the shape ends exactly at the gap.
        var finalPositionAtFinger = BoardCorner - finalLift;
        var positionAtFinger = Vector2.Lerp(TrayPosition, finalPositionAtFinger, Ease.InOut(PressProgress));
        var shapePosition = positionAtFinger + lift;
        foreach (var cell in Gap) DrawTile(painter, cell, shapePosition, Theme.Coral);

        var faceCell = Gap[1];
        var face = PressProgress < 1 ? Props.Face : Props.GladFace;
        ShapeObject.DrawFace(painter, Squares, faceCell, shapePosition + Squares.PositionOf(faceCell) * TileWidth, TileWidth, face);
        DrawHand(painter, positionAtFinger + GapCenter);
    }

    /// <param name="corner">Position of the cell in the first column and row.</param>
    static void DrawTile(Painter painter, Cell cell, Vector2 corner, Color color) =>
        ShapeObject.DrawTile(painter, Squares, cell, corner + Squares.PositionOf(cell) * TileWidth, TileWidth, color);
}
