namespace Whale.LinePuzzles.BlockAttach;

/// <summary>Finds the cell where the next piece helps most to complete a line, so that the guide hand can point there.</summary>
/// <param name="allPaint">The paint on all cells of the board.</param>
sealed class BestCellSearch(IReadOnlyList<Cell> boardCells, Piece allPaint, Piece piece)
{
    // Each piece has a cell at (0, 0). The search for lines considers only this cell.
    readonly BColor pieceColor = piece.blocks[default].bColor;

    /// <summary>Returns the best cell, or null if no free cell is on a line that can still be completed in the piece's colour.</summary>
    public Cell? Find()
    {
        // The best cell is on the line that already has the most paint of the piece's colour. If several cells are equal, the one with the
        // least paint of other colours in its row and its column is the best.
        var cellsFromBest =
            from cell in boardCells
            where CanHoldPiece(cell)
            let lines = LinesThrough(cell)
            let matches = lines.Max(CountMatches)
            where matches > 0
            orderby matches descending, lines.Sum(CountOtherColors)
            select (Cell?)cell; // so that the result is null if there is none, not (0, 0)
        return cellsFromBest.FirstOrDefault();
    }

    /// <summary>
    /// Returns whether the piece would land on free cells only. The child may also drop paint on other paint, but the hand never suggests
    /// this.
    /// </summary>
    bool CanHoldPiece(Cell anchor)
    {
        var cells = piece.blocks.Keys.Select(cell => anchor + cell);
        return cells.All(cell => boardCells.Contains(cell) && !allPaint.blocks.ContainsKey(cell));
    }

    /// <summary>Returns the column and the row of a cell.</summary>
    Cell[][] LinesThrough(Cell cell) =>
    [
        [.. boardCells.Where(other => other.X == cell.X)],
        [.. boardCells.Where(other => other.Y == cell.Y)],
    ];

    /// <summary>
    /// Returns how many cells of a line would have the piece's colour after the drop, or 0 if the line is too short or has other colours.
    /// </summary>
    int CountMatches(Cell[] line)
    {
        if (line.Length < Piece.MinLineLength || line.Any(HasOtherColor)) return 0;
        // All paint on this line has the piece's colour, and the piece adds a cell.
        var paintedCells = line.Count(allPaint.blocks.ContainsKey);
        return paintedCells + 1;
    }

    int CountOtherColors(Cell[] line) => line.Count(HasOtherColor);

    bool HasOtherColor(Cell cell) => allPaint.blocks.TryGetValue(cell, out var paint) && paint.bColor != pieceColor;
}
