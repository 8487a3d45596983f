namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>Generates levels that can be solved, by cutting a board into shapes.</summary>
/// <param name="Notches">Number of missing cells at the edge, not counting their mirror images.</param>
/// <param name="Stones">Number of filled cells inside the board, not counting their mirror images.</param>
public sealed record LevelMaker(Tiling Tiling, int Shapes, int Notches, int Stones)
{
    /// <summary>Change this whenever the levels change. Levels that a child began in an older version then start again.</summary>
    const string Version = "3";

    const float CellsInShape = 3.6f;
    const int MinCells = 2, FirstCode = 2;

    public string Line(int seed)
    {
        var dice = new Dice(seed);
        var cells = Shapes * CellsInShape + (Notches + Stones) * 2;
        var rows = (int)MathF.Round(MathF.Sqrt(Tiling.Type == LevelType.Triangle ? cells / 2 : cells / 1.3f));
        var columns = (int)MathF.Round(cells / rows);
        var all = (from y in Enumerable.Range(0, rows) from x in Enumerable.Range(0, columns) select new Cell(x, y)).ToList();
        var (room, stones) = (all, new List<Cell>());
        for (var i = 0; i < Notches; i++) room = Without(room, columns, IsAtEdge, dice);
        for (var i = 0; i < Stones; i++)
        {
            var before = room;
            room = Without(room, columns, (cell, left) => !IsAtEdge(cell, left), dice);
            stones.AddRange(before.Except(room));
        }
        Dictionary<Cell, int> codes;
        do codes = Cut(room, dice);
        while (codes.Values.CountBy(code => code).Any(shape => shape.Value < MinCells));
        var grid = all.Select(cell => codes.GetValueOrDefault(cell, (int)(stones.Contains(cell) ? CellType.Block : CellType.Blank)));
        return string.Join(',', [Version, (int)Tiling.Type, Tiling.IsLying, rows, columns, .. grid]);
    }

    bool IsAtEdge(Cell cell, List<Cell> room) => Tiling.Beside(cell).Any(other => !room.Contains(other));

    /// <summary>Removes a random cell and its mirror image, and returns the remaining cells.</summary>
    List<Cell> Without(List<Cell> room, int columns, Func<Cell, List<Cell>, bool> isWanted, Dice dice)
    {
        var choice = room.FindAll(cell => isWanted(cell, room));
        dice.Shuffle(choice);
        return choice.Select(cell => room.FindAll(other => other != cell && other != cell with { X = columns - 1 - cell.X })).FirstOrDefault(IsConnected) ?? room;
    }

    bool IsConnected(List<Cell> room)
    {
        var reached = new List<Cell> { room[0] };
        for (var i = 0; i < reached.Count; i++) reached.AddRange(Tiling.Beside(reached[i]).Where(cell => room.Contains(cell) && !reached.Contains(cell)));
        return reached.Count == room.Count;
    }

    /// <summary>Divides the cells into connected shapes of similar size.</summary>
    Dictionary<Cell, int> Cut(List<Cell> room, Dice dice)
    {
        var starts = room.ToArray();
        dice.Shuffle(starts);
        var grown = starts.Take(Shapes).Select(cell => new List<Cell> { cell }).ToList();
        var codes = grown.Index().ToDictionary(shape => shape.Item[0], shape => shape.Index + FirstCode);
        while (codes.Count < room.Count)
        {
            var (shape, exits) = grown.Select(shape => (shape, Exits: shape.SelectMany(Tiling.Beside).Where(cell => room.Contains(cell) && !codes.ContainsKey(cell)).ToArray()))
                .Where(growth => growth.Exits.Length > 0).MinBy(growth => growth.shape.Count);
            var cell = dice.Pick(exits);
            shape.Add(cell);
            codes[cell] = grown.IndexOf(shape) + FirstCode;
        }
        return codes;
    }
}
