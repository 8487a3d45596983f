using Whale.MatchPuzzles.FallingBlocks;

namespace Whale.Tests.Games;

/// <summary>Moves each piece to the position where it will land lowest and leave the fewest gaps.</summary>
sealed class FallingBlocksPlayer(Play play)
{
    elsGameManager Game => play.Get<elsGameManager>();

    /// <summary>
    /// Presses one key to move the falling piece towards the position where it will land lowest and leave the fewest gaps.
    /// </summary>
    /// <param name="orientations">Number of orientations that the child tries. With 1, the child never rotates a piece.</param>
    public void Steer(SimulatedChild child, int orientations = 4)
    {
        if (Game.Piece is not { } piece) return;
        var candidates =
            from rotations in Enumerable.Range(0, orientations)
            from left in Enumerable.Range(0, Game.Board.Width)
            select PieceAt(piece.Shape, rotations, left);
        var goal = candidates.MinBy(CostOf)!;

        const float singleStepSeconds = 0.05f; // A key that is held longer moves the piece again.
        var isRotated = FormOf(piece).SequenceEqual(FormOf(goal));
        if (!isRotated) child.Tap(Key.Space);
        else if (LeftOf(piece) > LeftOf(goal)) child.Tap(Key.Left, singleStepSeconds);
        else if (LeftOf(piece) < LeftOf(goal)) child.Tap(Key.Right, singleStepSeconds);
    }

    /// <summary>Returns a new piece that is rotated, and moved as near as possible to a column.</summary>
    Piece PieceAt(Tetromino shape, int rotations, int left)
    {
        var piece = new Piece(Game.Board, shape);
        for (var i = 0; i < rotations; i++) piece.RotatePiece();
        // Move returns false when the piece has reached a wall.
        while (LeftOf(piece) > left && piece.Move(Cell.Left)) { }
        while (LeftOf(piece) < left && piece.Move(Cell.Right)) { }
        return piece;
    }

    /// <summary>Adds up the heights of the blocks after the piece has landed, and four points for each gap below them.</summary>
    float CostOf(Piece piece)
    {
        var landingCells = piece.Ghost.ToHashSet();
        return landingCells.Sum(cell => cell.Y + 4 * GapsBelow(cell));

        int GapsBelow(Cell cell)
        {
            var cellsBelow = Enumerable.Range(0, cell.Y).Select(y => new Cell(cell.X, y));
            return cellsBelow.Count(below => Game.Board.IsFree(below) && !landingCells.Contains(below));
        }
    }

    /// <summary>Returns the leftmost column of a piece.</summary>
    public static int LeftOf(Piece piece) => piece.Cells.Min(cell => cell.X);

    /// <summary>Returns the cells of a piece relative to its lower left corner, so that its position doesn't matter.</summary>
    static IEnumerable<Cell> FormOf(Piece piece)
    {
        var corner = new Cell(LeftOf(piece), piece.Cells.Min(cell => cell.Y));
        return piece.Cells.Select(cell => cell - corner).OrderBy(cell => cell.X).ThenBy(cell => cell.Y);
    }
}
