namespace Whale.LinePuzzles.BlockAttach;

/// <summary>Cells of paint that belong together: what is in the hand, or all that lies on the board.</summary>
public sealed class Piece
{
    /// <summary>So many alike are a line.</summary>
    public const int Run = 3;

    public Dictionary<Cell, Block> blocks { get; private set; } = [];

    public void MergeWith(Piece other, Cell offset)
    {
        foreach (var (cell, block) in other.blocks)
            blocks[cell + offset] = blocks.TryGetValue(cell + offset, out var below) ? below.Mix(block.bColor) : block;
    }

    /// <summary>A quarter turn about the first cell.</summary>
    public void Rotate() => blocks = blocks.ToDictionary(block => new Cell(-block.Key.Y, block.Key.X), block => block.Value);

    public void RotateBack() => blocks = blocks.ToDictionary(block => new Cell(block.Key.Y, -block.Key.X), block => block.Value);

    /// <summary>All cells that lie in a row or a column of at least three of one colour.</summary>
    public IEnumerable<Cell> Lines()
    {
        var found = new List<Cell>();
        foreach (var direction in (Cell[])[Cell.Up, Cell.Right])
            foreach (var start in blocks.Keys.Where(cell => blocks[cell].bColor != BColor.Black && !IsAlike(cell, cell - direction)))
            {
                var line = new List<Cell> { start };
                while (IsAlike(start, line[^1] + direction)) line.Add(line[^1] + direction);
                if (line.Count >= Run) found.AddRange(line);
            }
        return found.Distinct();
    }

    bool IsAlike(Cell cell, Cell other) => blocks.TryGetValue(other, out var block) && block.bColor == blocks[cell].bColor;
}
