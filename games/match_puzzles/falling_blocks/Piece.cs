namespace Whale.MatchPuzzles.FallingBlocks;

/// <summary>The falling piece. It moves and rotates only if there is room.</summary>
public sealed class Piece(Board board, Tetromino shape)
{
    static readonly Cell spawnPosition = new(Board.Width / 2 - 1, Board.Height - 2);

    Cell position = spawnPosition;
    Cell[] cells = Data.Cells[(int)shape];
    int rotationIndex;

    public Tetromino Shape => shape;
    public IEnumerable<Cell> Cells => cells.Select(cell => cell + position);
    public bool IsFlat => rotationIndex % 2 == 0;
    public bool HasRoom => Cells.All(board.IsFree);

    /// <summary>Cells on which the piece would land.</summary>
    public IEnumerable<Cell> Ghost
    {
        get
        {
            var fall = 0;
            while (Cells.All(cell => board.IsFree(new(cell.X, cell.Y - fall - 1)))) fall++;
            return Cells.Select(cell => new Cell(cell.X, cell.Y - fall)).ToArray();
        }
    }

    public bool Move(Cell direction)
    {
        position += direction;
        if (HasRoom) return true;
        position -= direction;
        return false;
    }

    /// <summary>
    /// Rotates the piece by 90° clockwise. If there is no room, wall kicks are tried. Returns false if none of them helps.
    /// </summary>
    public bool RotatePiece()
    {
        var (oldCells, oldIndex) = (cells, rotationIndex);
        rotationIndex = (rotationIndex + 1) % 4;
        cells = [.. cells.Select(cell => Data.Turned(shape, cell))];
        if (Data.WallKicks(shape, rotationIndex).Any(Move)) return true;
        (cells, rotationIndex) = (oldCells, oldIndex);
        return false;
    }
}
