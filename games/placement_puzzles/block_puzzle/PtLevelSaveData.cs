namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>The progress in a level: the position of each shape on the grid, and the shapes for which the child has seen a hint.</summary>
public sealed class PtLevelSaveData(PtLevelData level)
{
    const char Separator = ';';
    static readonly Cell Nowhere = new(-1, -1);

    public Cell?[] placedCellPositions { get; } = new Cell?[level.Shapes.Count];
    public List<int> hintsPlaced { get; } = [];

    /// <summary>
    /// Returns the progress as text, such as "1;2,0,-1,-1;1": the level's version, the position of each shape, and the shapes with a hint.
    /// </summary>
    public string Save() => string.Join(Separator, level.Timestamp,
        string.Join(',', placedCellPositions.Select(cell => cell ?? Nowhere).Select(cell => $"{cell.X},{cell.Y}")), string.Join(',', hintsPlaced));

    /// <summary>
    /// Reads saved progress. Returns empty progress if the text is damaged, or if the level has changed or is already solved.
    /// </summary>
    public static PtLevelSaveData Load(PtLevelData level, string text)
    {
        var data = new PtLevelSaveData(level);
        if (text.Split(Separator) is not [var timestamp, var cells, var hints] || timestamp != level.Timestamp) return data;
        var (indices, seen) = (Numbers(cells), Numbers(hints));
        if (indices.Length != level.Shapes.Count * 2) return data;
        for (var i = 0; i < data.placedCellPositions.Length; i++)
            if (indices[i * 2] >= 0) data.placedCellPositions[i] = new(indices[i * 2], indices[i * 2 + 1]);
        data.hintsPlaced.AddRange(seen.Where(hint => hint >= 0 && hint < level.Shapes.Count));
        return data.placedCellPositions.Contains(null) ? data : new(level);
    }

    static int[] Numbers(string text) => [.. text.Split(',').Select(word => int.TryParse(word, out var number) ? number : -1)];
}
