using Whale.PlacementPuzzles.BlockPuzzle;

namespace Whale.Tests.LevelMakers;

/// <summary>Makes levels that can be solved, by cutting a board into shapes.</summary>
/// <param name="Shapes">Number of shapes.</param>
/// <param name="MissingPairs">Number of pairs of cells that are missing at the edge. A pair is a cell and its mirror image.</param>
/// <param name="FilledPairs">Number of pairs of cells inside the board that no shape can cover.</param>
sealed record BlockPuzzleMaker(Tiling Tiling, int Shapes, int MissingPairs, int FilledPairs)
{
    /// <summary>Version of all new levels. If a child has begun an older level, the new one starts from the beginning.</summary>
    static readonly string Timestamp = DateTime.UtcNow.ToString("s");

    /// <summary>Average number of cells in a shape.</summary>
    const float CellsInShape = 3.6f;

    const int MinCellsInShape = 2;

    /// <summary>Number that marks the cells of the first shape. Lower numbers are a <see cref="CellType"/>.</summary>
    const int FirstShapeCode = 2;

    /// <summary>
    /// Returns the text of a level. Later levels have more shapes, and their boards are more irregular: cells are missing at the edge, and
    /// others are filled from the start. These cells come in pairs with their mirror images, so that the board looks regular.
    /// </summary>
    public static string Make(Tiling tiling, int shapesInFirstLevel, int number, int seed)
    {
        var shapes = shapesInFirstLevel + (number - 1) / 7;
        var missingPairs = Math.Min(number / 3, 4);
        var filledPairs = Math.Min(number / 8, 2);
        return new BlockPuzzleMaker(tiling, shapes, missingPairs, filledPairs).MakeLevel(seed);
    }

    string MakeLevel(int seed)
    {
        var dice = new Dice(seed);
        var cellCount = Shapes * CellsInShape + (MissingPairs + FilledPairs) * 2;
        // The board is slightly wider than tall. Columns of triangles are only half a tile apart, so it needs more of them.
        var ratioOfColumnsToRows = Tiling.Type == LevelType.Triangle ? 2 : 1.3f;
        var rows = (int)MathF.Round(MathF.Sqrt(cellCount / ratioOfColumnsToRows));
        var columns = (int)MathF.Round(cellCount / rows);
        var allCells = (from y in Enumerable.Range(0, rows)
                        from x in Enumerable.Range(0, columns)
                        select new Cell(x, y)).ToList();

        // The cells that will be cut into shapes.
        var room = allCells;
        for (var i = 0; i < MissingPairs; i++) room = WithoutRandomPair(room, columns, isAtEdge: true, dice);
        var filledCells = new List<Cell>();
        for (var i = 0; i < FilledPairs; i++)
        {
            var smallerRoom = WithoutRandomPair(room, columns, isAtEdge: false, dice);
            filledCells.AddRange(room.Except(smallerRoom));
            room = smallerRoom;
        }

        var shapeCodes = CutIntoShapes(room, dice);
        while (HasTinyShape(shapeCodes)) shapeCodes = CutIntoShapes(room, dice);
        var codes = string.Join(',', allCells.Select(CodeOf));
        return $"{Timestamp},{(int)Tiling.Type},{Tiling.HasFlatTop},{rows},{columns},{codes}\n";

        int CodeOf(Cell cell)
        {
            if (shapeCodes.TryGetValue(cell, out var code)) return code;
            return (int)(filledCells.Contains(cell) ? CellType.Block : CellType.Blank);
        }
    }

    /// <summary>
    /// Removes a random cell and its mirror image, and returns the remaining cells. Removes nothing if the room would fall apart.
    /// </summary>
    /// <param name="isAtEdge">Whether to remove a cell at the edge of the room, or one inside it.</param>
    List<Cell> WithoutRandomPair(List<Cell> room, int columns, bool isAtEdge, Dice dice)
    {
        var candidates = room.FindAll(cell => IsAtEdge(cell, room) == isAtEdge);
        dice.Shuffle(candidates);
        foreach (var cell in candidates)
        {
            var mirrorImage = cell with { X = columns - 1 - cell.X };
            var smallerRoom = room.FindAll(other => other != cell && other != mirrorImage);
            if (IsConnected(smallerRoom)) return smallerRoom;
        }
        return room;
    }

    bool IsAtEdge(Cell cell, List<Cell> room) => Tiling.NeighboursOf(cell).Any(neighbour => !room.Contains(neighbour));

    bool IsConnected(List<Cell> room)
    {
        var reached = new List<Cell> { room[0] };
        // The list grows while the loop runs.
        for (var i = 0; i < reached.Count; i++)
        {
            var newCells = Tiling.NeighboursOf(reached[i]).Where(cell => room.Contains(cell) && !reached.Contains(cell)).ToList();
            reached.AddRange(newCells);
        }
        return reached.Count == room.Count;
    }

    static bool HasTinyShape(Dictionary<Cell, int> shapeCodes)
    {
        var shapes = shapeCodes.GroupBy(cellAndCode => cellAndCode.Value);
        return shapes.Any(cells => cells.Count() < MinCellsInShape);
    }

    /// <summary>
    /// Divides the room into connected shapes of similar size. Returns the number of the shape to which each cell belongs.
    /// </summary>
    Dictionary<Cell, int> CutIntoShapes(List<Cell> room, Dice dice)
    {
        var starts = room.ToArray();
        dice.Shuffle(starts);
        var shapes = starts.Take(Shapes).Select(start => new List<Cell> { start }).ToList();
        var codes = new Dictionary<Cell, int>();
        for (var i = 0; i < shapes.Count; i++) codes[shapes[i][0]] = FirstShapeCode + i;

        while (codes.Count < room.Count)
        {
            var smallestShape = shapes.Where(shape => FreeNeighbours(shape).Any()).MinBy(shape => shape.Count)!;
            var newCell = dice.Pick(FreeNeighbours(smallestShape).ToArray());
            smallestShape.Add(newCell);
            codes[newCell] = FirstShapeCode + shapes.IndexOf(smallestShape);
        }
        return codes;

        // Cells that touch the shape on several sides are returned several times, so they are chosen more often.
        IEnumerable<Cell> FreeNeighbours(List<Cell> shape) =>
            shape.SelectMany(Tiling.NeighboursOf).Where(cell => room.Contains(cell) && !codes.ContainsKey(cell));
    }
}
