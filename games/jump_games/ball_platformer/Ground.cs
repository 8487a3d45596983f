namespace Whale.Jumps.BallPlatformer;

/// <summary>Draws the soil of a level, with grass on top and here and there a flower or a tree.</summary>
sealed class Ground : Drawable
{
    const float Grass = 0.26f;

    /// <summary>Height of the darker earth at the bottom of the level.</summary>
    const float Layer = 2;

    static readonly Color Earth = Color.Hex("#C98A58"), Deep = Color.Hex("#B9764A"), Stones = Color.Hex("#A5653C"), Green = Color.Hex("#7CC94F"), Shade = Color.Hex("#5FAE3A");

    static readonly (Art Art, float Width)[] Plants =
    [
        (Art.Emoji("tulip"), 0.8f), (Art.Emoji("deciduous-tree"), 2.6f), (Art.Emoji("herb"), 0.8f), (Art.Emoji("sunflower"), 1), (Art.Emoji("evergreen-tree"), 2.2f),
    ];

    public required Level Level;

    Cell[] soil = [];
    Cell[] meadow = [];
    Rect[] blocks = [];

    protected override void OnCreate()
    {
        soil = [.. Level.Find(Level.Soil)];
        meadow = [.. soil.Where(IsMeadow)];
        blocks = [.. Level.Runs(Level.Soil).Select(run => Rect.Around(run.Middle, run.Size + new Vector2(0, 0.02f)))];
    }

    /// <summary>Returns whether a plant grows in a cell.</summary>
    bool IsMeadow(Cell cell)
    {
        if (cell.X % 3 != 1) return false;
        for (var x = cell.X - 1; x <= cell.X + 1; x++)
            if (Level[x, cell.Y] != Level.Soil || Enumerable.Range(1, 4).Any(above => Level[x, cell.Y + above] != '.')) return false;
        return true;
    }

    protected override void Draw(Painter painter)
    {
        var lowest = Area.Min.Y + Layer;
        foreach (var cell in meadow) DrawPlant(painter, Plants[(cell.X / 3 + soil.Length) % Plants.Length], Level.PositionOf(cell));
        foreach (var block in blocks)
        {
            painter.Fill(block, block.Center.Y < lowest ? Deep : Earth);
            // In a tall window, the ground continues below the level.
            if (block.Min.Y < Area.Min.Y) painter.Fill(new Rect(new(block.Min.X, painter.Window.Min.Y), new(block.Max.X, Area.Min.Y)), Deep);
        }
        foreach (var cell in soil)
        {
            var position = Level.PositionOf(cell);
            if ((cell.X * 5 + cell.Y * 3) % 4 == 0) painter.RoundedRect(Rect.Around(position + new Vector2(0.1f, -0.2f), new(0.34f, 0.2f)), 0.1f, Stones);
            if (Level[cell.X, cell.Y + 1] == Level.Soil) continue;
            painter.Fill(Rect.Around(position + new Vector2(0, 0.5f - Grass / 2), new(1.01f, Grass)), Shade);
            painter.Fill(Rect.Around(position + new Vector2(0, 0.5f - Grass / 3), new(1.01f, Grass * 2 / 3)), Green);
        }
    }

    static void DrawPlant(Painter painter, (Art Art, float Width) plant, Vector2 soil) =>
        painter.Draw(plant.Art, Rect.Around(soil + new Vector2(0, 0.4f + plant.Width / 2), new(plant.Width)));
}
