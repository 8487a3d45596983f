namespace Whale.Jumps.WaveHopper;

/// <summary>The frog is about to hop onto a cactus or into a hole. The guide hand taps, and the frog hops to the other side.</summary>
sealed class HopDemo : Demo
{
    const float CubeWidth = 150;

    /// <summary>The frog hops after this fraction of the demo.</summary>
    const float HopStart = 0.6f;

    /// <summary>The frog lands after this fraction of the demo.</summary>
    const float HopEnd = 0.8f;

    static readonly Art Frog = Art.Emoji("frog");
    static readonly Art Cube = Props.Cube(0);

    static readonly Vector2 FrogCubeCenter = new(-60, 5);

    // Cells of the staircase. One step of X is half a cube, so (1, -1) is the next cube down to the right.
    static readonly Cell FrogCell = default;
    static readonly Cell SafeCell = new(1, -1);
    static readonly Cell DangerousCell = new(-1, -1);

    /// <summary>Cells that always have a cube. The dangerous cell may have a hole instead.</summary>
    static readonly Cell[] CellsWithCube = [new(-2, 0), FrogCell, new(2, 0), new(-3, -1), SafeCell, new(3, -1)];

    /// <summary>Side on which the safe cube lies: 1 for right and -1 for left.</summary>
    int SafeSide => Repetition % 2 == 0 ? 1 : -1;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#FFC2D9"));
        foreach (var cell in CellsWithCube) DrawCube(painter, cell);
        // Twice there is a cactus, then twice a hole, and so on.
        var hasHole = Repetition / 2 % 2 == 1;
        if (!hasHole)
        {
            DrawCube(painter, DangerousCell);
            painter.Draw(Props.Items[CubeItem.Cactus].Art, Rect.Around(PointOf(DangerousCell) + new Vector2(0, 90), new(125)));
        }

        var hopProgress = Progress(HopStart, HopEnd);
        var markedCell = hopProgress == 0 ? FrogCell : SafeCell;
        painter.Draw(Props.Mark, Rect.Around(PointOf(markedCell) + new Vector2(0, 42), new(110, 64)));
        DrawFrog(painter, hopProgress);

        var hasTapped = PressProgress > 0;
        var nextCell = hasTapped ? SafeCell : DangerousCell;
        if (hopProgress == 0) DrawArrow(painter, PointOf(FrogCell), PointOf(nextCell));
        if (hopProgress == 1) DrawTick(painter, PointOf(SafeCell) + new Vector2(SafeSide * 110, 150));
        DrawHand(painter, PointOf(FrogCell) + new Vector2(20, 120));
    }

    /// <summary>Returns the centre of a cell in the demo. In every second repetition, left and right are swapped.</summary>
    Vector2 PointOf(Cell cell)
    {
        var mirroredCell = new Cell(cell.X * SafeSide, cell.Y);
        return FrogCubeCenter + SpawnCubes.PositionOf(mirroredCell) * CubeWidth / TheTerrian.CubeWidth;
    }

    void DrawCube(Painter painter, Cell cell)
    {
        var size = Cube.Size * CubeWidth / Cube.Size.X;
        painter.Draw(Cube, Rect.Around(PointOf(cell), size));
    }

    void DrawFrog(Painter painter, float hopProgress)
    {
        var hopHeight = 260 * hopProgress * (1 - hopProgress);
        var center = Vector2.Lerp(PointOf(FrogCell), PointOf(SafeCell), hopProgress) + new Vector2(0, 90 + hopHeight);
        painter.Draw(Frog, Rect.Around(center, new(125)));
    }

    static void DrawArrow(Painter painter, Vector2 from, Vector2 to)
    {
        var arrow = Props.Arrows[0];
        var offset = to - from;
        painter.SetOrigin(from + offset * 0.65f + new Vector2(0, 42), Angles.FromDirection(offset));
        // The arrow is enlarged as much as the cubes. As in the game, 100 points of its picture are one unit.
        var enlargedSize = arrow.Size * CubeWidth / TheTerrian.CubeWidth;
        painter.Draw(arrow, Rect.Around(default, enlargedSize / 100));
        painter.SetOrigin(default);
    }
}
