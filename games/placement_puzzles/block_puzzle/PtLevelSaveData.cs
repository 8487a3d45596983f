namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>The progress in a level: the position of each shape on the grid, and the shapes for which the child has seen a hint.</summary>
public sealed class PtLevelSaveData(PtLevelData level)
{
    const char Separator = ';';

    /// <summary>Stands for the position of a shape that isn't on the grid.</summary>
    static readonly Cell InTray = new(-1, -1);

    /// <summary>Position of each shape's first tile, or null for shapes in the tray.</summary>
    public Cell?[] placedCellPositions { get; } = new Cell?[level.Shapes.Count];

    /// <summary>Indices of the shapes for which the child has seen a hint.</summary>
    public List<int> hintsPlaced { get; } = [];

    /// <summary>
    /// Returns the progress as text with three parts, such as "1;2,0,-1,-1;1":
    /// <list type="bullet">
    /// <item>"1" is the level's version.</item>
    /// <item>"2,0,-1,-1" are the positions of the shapes: the first is at (2, 0), and the second is in the tray.</item>
    /// <item>"1" is the index of the only shape with a hint.</item>
    /// </list>
    /// </summary>
    public string Save()
    {
        var positions = placedCellPositions.Select(cell => cell ?? InTray).Select(cell => $"{cell.X},{cell.Y}");
        var version = level.Timestamp;
        return string.Join(Separator, version, string.Join(',', positions), string.Join(',', hintsPlaced));
    }

    /// <summary>
    /// Reads saved progress. Returns empty progress if the text is damaged, or if the level has changed or is already solved.
    /// </summary>
    public static PtLevelSaveData Load(PtLevelData level, string text)
    {
        if (text.Split(Separator) is not [var savedVersion, var positions, var hints]) return new(level);
        if (savedVersion != level.Timestamp) return new(level);
        var coordinates = ReadNumbers(positions);
        if (coordinates.Length != level.Shapes.Count * 2) return new(level);

        var data = new PtLevelSaveData(level);
        for (var i = 0; i < level.Shapes.Count; i++)
        {
            var cell = new Cell(coordinates[i * 2], coordinates[i * 2 + 1]);
            if (cell.X >= 0) data.placedCellPositions[i] = cell;
        }
        // If the child has seen no hint, the text is empty. ReadNumbers() then returns -1, which isn't a shape.
        var validHints = ReadNumbers(hints).Where(hint => hint >= 0 && hint < level.Shapes.Count);
        data.hintsPlaced.AddRange(validHints);
        var isSolved = !data.placedCellPositions.Contains(null);
        return isSolved ? new(level) : data;
    }

    /// <summary>Returns the numbers in a text, and -1 for each word that isn't a number.</summary>
    static int[] ReadNumbers(string text)
    {
        return [.. text.Split(',').Select(ReadNumber)];

        static int ReadNumber(string word) => int.TryParse(word, out var number) ? number : -1;
    }
}
