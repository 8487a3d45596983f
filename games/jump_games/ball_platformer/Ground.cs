namespace Whale.Jumps.BallPlatformer;

/// <summary>Draws the soil of a level, with grass on top and here and there a flower or a tree.</summary>
sealed class Ground : Drawable
{
    const float GrassHeight = 0.26f;

    /// <summary>Height of the darker earth at the bottom of the level.</summary>
    const float DarkLayerHeight = 2;

    /// <summary>A plant grows only if this many cells above the ground are free.</summary>
    const int FreeRowsAbovePlant = 4;

    static readonly Color Earth = Color.Hex("#C98A58");
    static readonly Color DarkEarth = Color.Hex("#B9764A");
    static readonly Color Stone = Color.Hex("#A5653C");
    static readonly Color Grass = Color.Hex("#7CC94F");
    static readonly Color DarkGrass = Color.Hex("#5FAE3A");

    static readonly (Art Art, float Width)[] Plants =
    [
        (Art.Emoji("tulip"), 0.8f),
        (Art.Emoji("deciduous-tree"), 2.6f),
        (Art.Emoji("herb"), 0.8f),
        (Art.Emoji("sunflower"), 1),
        (Art.Emoji("evergreen-tree"), 2.2f),
    ];

    public required LevelMap Map;

    Cell[] soilCells = [];

    /// <summary>Soil on which a plant grows.</summary>
    Cell[] plantCells = [];

    /// <summary>The soil, with one area for each horizontal run of cells.</summary>
    Rect[] blocks = [];

    protected override void OnCreate()
    {
        soilCells = [.. Map.Find(LevelMap.Soil)];
        plantCells = [.. soilCells.Where(HasPlant)];
        // The blocks overlap a little, so that no gaps are visible between them.
        var overlap = new Vector2(0, 0.02f);
        blocks = [.. Map.HorizontalRuns(LevelMap.Soil).Select(run => Rect.Around(run.Middle, run.Size + overlap))];
    }

    bool HasPlant(Cell cell)
    {
        // At most every third column has a plant.
        if (cell.X % 3 != 1) return false;
        for (var x = cell.X - 1; x <= cell.X + 1; x++)
        {
            if (Map[x, cell.Y] != LevelMap.Soil) return false;
            for (var y = cell.Y + 1; y <= cell.Y + FreeRowsAbovePlant; y++)
            {
                if (Map[x, y] != LevelMap.Free) return false;
            }
        }
        return true;
    }

    protected override void Draw(Painter painter)
    {
        foreach (var cell in plantCells) DrawPlant(painter, cell);
        foreach (var block in blocks) DrawBlock(painter, block);
        foreach (var cell in soilCells) DrawStoneAndGrass(painter, cell);
    }

    void DrawPlant(Painter painter, Cell cell)
    {
        // Any number would do that differs between levels, so that each level begins with another plant.
        var firstPlant = soilCells.Length;
        var (art, width) = Plants[(firstPlant + cell.X / 3) % Plants.Length];
        var center = Map.PositionOf(cell) + new Vector2(0, 0.4f + width / 2);
        painter.Draw(art, Rect.Around(center, new(width)));
    }

    void DrawBlock(Painter painter, Rect block)
    {
        var isInDarkLayer = block.Center.Y < Area.Min.Y + DarkLayerHeight;
        painter.Fill(block, isInDarkLayer ? DarkEarth : Earth);

        // In a tall window, the ground continues below the level.
        var isInBottomRow = block.Center.Y < Area.Min.Y + 1;
        if (!isInBottomRow) return;
        var bottomLeft = new Vector2(block.Min.X, painter.Window.Min.Y);
        var topRight = new Vector2(block.Max.X, Area.Min.Y);
        painter.Fill(new Rect(bottomLeft, topRight), DarkEarth);
    }

    void DrawStoneAndGrass(Painter painter, Cell cell)
    {
        var position = Map.PositionOf(cell);
        // Every fourth cell of a row has a stone. Stones of neighbouring rows aren't above each other.
        var hasStone = (cell.X * 5 + cell.Y * 3) % 4 == 0;
        if (hasStone) painter.RoundedRect(Rect.Around(position + new Vector2(0.1f, -0.2f), new(0.34f, 0.2f)), 0.1f, Stone);

        var isCovered = Map[cell.X, cell.Y + 1] == LevelMap.Soil;
        if (isCovered) return;
        // The upper two thirds of the grass are lighter.
        painter.Fill(TopOfCell(position, GrassHeight), DarkGrass);
        painter.Fill(TopOfCell(position, GrassHeight * 2 / 3), Grass);
    }

    /// <summary>Returns the upper part of a cell. It is a little wider than the cell, so that no gaps are visible.</summary>
    static Rect TopOfCell(Vector2 cellCenter, float height)
    {
        var center = cellCenter + new Vector2(0, 0.5f - height / 2);
        return Rect.Around(center, new(1.01f, height));
    }
}
