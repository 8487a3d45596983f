namespace Whale.LinePuzzles.BlockAttach;

/// <summary>A group of painted cells. It is either the next piece that the child drops, or all the paint on the board.</summary>
/// <param name="cells">The piece's cells. They have no paint yet.</param>
public sealed class Piece(params Cell[] cells)
{
    /// <summary>Number of cells of one colour that make a line.</summary>
    public const int MinLineLength = 3;

    static readonly Cell[] LineDirections = [Cell.Up, Cell.Right];

    public Dictionary<Cell, Block> blocks { get; private set; } = cells.ToDictionary(cell => cell, _ => default(Block));

    /// <summary>Adds the paint of another piece. Where there is paint already, the two mix.</summary>
    public void MergeWith(Piece other, Cell offset)
    {
        foreach (var (cell, newPaint) in other.blocks)
        {
            var target = cell + offset;
            var isPainted = blocks.TryGetValue(target, out var oldPaint);
            // Paint that is mixed counts as one more drop of paint, even if the other piece has two drops on this cell.
            blocks[target] = isPainted ? oldPaint.Mix(newPaint.bColor) : newPaint;
        }
    }

    /// <summary>Rotates the piece by 90° about its first cell, which is at (0, 0).</summary>
    public void Rotate() => blocks = blocks.ToDictionary(block => new Cell(-block.Key.Y, block.Key.X), block => block.Value);

    public void RotateBack() => blocks = blocks.ToDictionary(block => new Cell(block.Key.Y, -block.Key.X), block => block.Value);

    /// <summary>
    /// Returns the cells of all lines. A line consists of at least three neighbouring cells of one colour in a row or a column. Black paint
    /// never makes a line.
    /// </summary>
    public IEnumerable<Cell> Lines()
    {
        var lineCells = new List<Cell>();
        foreach (var direction in LineDirections)
        {
            foreach (var cell in blocks.Keys)
            {
                if (blocks[cell].bColor == BColor.Black) continue;
                var isStart = !IsSameColor(cell, cell - direction);
                if (!isStart) continue;
                var line = LineFrom(cell, direction);
                if (line.Count >= MinLineLength) lineCells.AddRange(line);
            }
        }
        // A cell can be part of a row and a column.
        return lineCells.Distinct();
    }

    List<Cell> LineFrom(Cell start, Cell direction)
    {
        var line = new List<Cell> { start };
        while (IsSameColor(start, line[^1] + direction)) line.Add(line[^1] + direction);
        return line;
    }

    bool IsSameColor(Cell paintedCell, Cell other) =>
        blocks.TryGetValue(other, out var block) && block.bColor == blocks[paintedCell].bColor;
}
