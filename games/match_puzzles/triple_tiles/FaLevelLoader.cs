namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>Generates the levels. They are the same on every computer.</summary>
public static class FaLevelLoader
{
    /// <summary>Seeds of the levels, chosen so that the difficulty rises evenly: see docs/levels.md.</summary>
    public static readonly int[] Seeds =
    [
        67, 53, 72, 107, 121, 97, 12, 82, 154, 51, 14, 43, 50, 46, 14, 125, 69, 132, 127, 129, 67, 80, 90, 127, 136,
        56, 37, 98, 122, 37, 18, 54, 69, 73, 131, 13, 25, 97, 88, 48, 39, 82, 88, 97, 78, 4, 108, 52, 30, 25,
    ];

    public static int MaxLevel => Seeds.Length;

    /// <summary>Number of different pictures in a level. The selection changes from level to level.</summary>
    const int Types = 7;

    /// <summary>For each layer, the fraction of all tiles that lie on it, and its number of rows.</summary>
    static readonly (float Fraction, int Rows)[] Floors = [(0.5f, 4), (0.35f, 3), (0.15f, 2)];

    public static IReadOnlyList<FaBlockData> LoadLevel(int level) => Generate(level, Seeds[level - 1]);

    public static IReadOnlyList<FaBlockData> Generate(int level, int seed)
    {
        var dice = new Dice(seed);
        var count = (level + 18 + 2) / 3 * 3;
        return AssignTypes(LayOut(count, dice), level, dice);
    }

    /// <summary>
    /// Returns all tiles of a level, without their pictures. Each layer is round and symmetrical, and centred on the layer below.
    /// </summary>
    static List<FaBlockData> LayOut(int count, Dice dice)
    {
        var blocks = new List<FaBlockData>();
        for (var floor = 0; floor < Floors.Length; floor++)
        {
            var (fraction, rows) = Floors[floor];
            var wanted = floor == Floors.Length - 1 ? count - blocks.Count : (int)MathF.Round(count * fraction);
            var columns = (wanted + rows - 1) / rows + 1;
            var order = new float[columns, rows];
            for (var x = 0; x < (columns + 1) / 2; x++)
                for (var y = 0; y < rows; y++)
                    order[x, y] = order[columns - 1 - x, y] = columns / 2f - x + dice.Range(0f, 2f);
            var cells = from x in Enumerable.Range(0, columns) from y in Enumerable.Range(0, rows) orderby order[x, y] select (x, y);
            blocks.AddRange(cells.Take(wanted).Select(cell => new FaBlockData(0, cell.x - columns / 2 - floor, cell.y - rows / 2 - floor, floor)));
        }
        return blocks;
    }

    /// <summary>Assigns pictures to the tiles so that the level can be solved.</summary>
    static List<FaBlockData> AssignTypes(List<FaBlockData> blocks, int level, Dice dice)
    {
        var (heap, assigned) = (new List<FaBlockData>(blocks), new List<FaBlockData>());
        while (heap.Count > 0)
        {
            var type = (assigned.Count / 3 % Types + level) % Props.Tiles.Length + 1;
            for (var i = 0; i < 3; i++)
            {
                var next = dice.Pick(heap.FindAll(block => !heap.Exists(other => Covers(other, block))));
                heap.Remove(next);
                assigned.Add(next with { type = type });
            }
        }
        return [.. assigned.OrderBy(block => block.floor)];
    }

    public static bool Covers(FaBlockData upper, FaBlockData lower)
    {
        var distance = Vector2.Abs(FaLevelController.PositionOf(upper) - FaLevelController.PositionOf(lower));
        return upper.floor == lower.floor + 1 && MathF.Max(distance.X, distance.Y) < FaBlock.Side * 0.8f;
    }
}
