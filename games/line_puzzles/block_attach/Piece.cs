namespace Whale.LinePuzzles.BlockAttach;

/// <summary>A group of painted cells. It is either the next piece that the child drops, or all the paint on the board.</summary>
public sealed class Piece
{
    /// <summary>Number of cells of one colour that make a line.</summary>
    public const int Run = 3;

    public Dictionary<Cell, Block> blocks { get; private set; } = [];

    public void MergeWith(Piece other, Cell offset)
    {
        foreach (var (cell, block) in other.blocks)
            blocks[cell + offset] = blocks.TryGetValue(cell + offset, out var below) ? below.Mix(block.bColor) : block;
    }

    /// <summary>Rotates the piece by 90° about its first cell.</summary>
    public void Rotate() => blocks = blocks.ToDictionary(block => new Cell(-block.Key.Y, block.Key.X), block => block.Value);

    public void RotateBack() => blocks = blocks.ToDictionary(block => new Cell(block.Key.Y, -block.Key.X), block => block.Value);

    /// <summary>Returns the cells of all lines. A line is a run of at least three cells of one colour in a row or a column.</summary>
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
