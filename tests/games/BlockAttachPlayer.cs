using Whale.LinePuzzles.BlockAttach;
using PaintBoard = Whale.LinePuzzles.BlockAttach.Board;

namespace Whale.Tests.Games;

/// <summary>Drops pieces of paint as a child would: looks for the position at which the piece helps most to complete lines.</summary>
sealed class BlockAttachPlayer(Play play)
{
    /// <summary>The piece for which the child has tapped.</summary>
    Piece? tappedPiece;

    /// <summary>Time at which the child taps again if the last tap had no effect.</summary>
    double nextAttempt;

    Overall Game => play.Get<Overall>();

    /// <summary>Taps the <see cref="BestPosition"/> for each new piece. If a tap has no effect, the child tries again.</summary>
    public void DropPiece(SimulatedChild child)
    {
        const double secondsUntilDropSettles = 0.9;
        var isWaiting = Game.NextPiece == tappedPiece && play.World.Time.Now < nextAttempt;
        if (isWaiting) return;
        tappedPiece = Game.NextPiece;
        nextAttempt = play.World.Time.Now + child.Reaction + secondsUntilDropSettles;
        child.Tap(BestPosition);
    }

    /// <summary>The screen position where the piece helps most to complete lines.</summary>
    Vector2 BestPosition
    {
        get
        {
            var anchors = Game.board.Cells.Where(FitsOnBoard);
            var bestAnchor = anchors.OrderByDescending(RateDrop).FirstOrDefault();
            return play.World.Viewport.WorldToScreen(new(PaintBoard.PositionOf(bestAnchor), 0));
        }
    }

    /// <summary>Returns whether the whole piece lies on the board if its first cell drops here.</summary>
    bool FitsOnBoard(Cell anchor) => Game.NextPiece.blocks.Keys.All(cell => Game.board.Cells.Contains(cell + anchor));

    /// <summary>Rates how useful the paint on the board would be if the piece dropped here.</summary>
    int RateDrop(Cell anchor)
    {
        var paint = new Piece();
        paint.MergeWith(Game.Paint, offset: default);
        paint.MergeWith(Game.NextPiece, anchor);
        var cellsInLines = paint.Lines().Count();
        var badCells = paint.blocks.Values.Count(IsBad);
        var progressOfLines = Game.board.Cells.Sum(start => RateLine(start, Cell.Up) + RateLine(start, Cell.Right));
        return 30 * cellsInLines + progressOfLines - 20 * badCells;

        // Black paint blocks its cell, and a cell that is almost full will soon burst.
        static bool IsBad(Block block)
        {
            var drops = block.times;
            return block.bColor == BColor.Black || drops >= Block.MaxDrops - 1;
        }

        // Rates how close three cells are to a line of one colour, from 0 (impossible) to 9 (complete).
        int RateLine(Cell start, Cell direction)
        {
            Cell[] line = [start, start + direction, start + direction + direction];
            var colors = line.Where(paint.blocks.ContainsKey).Select(cell => paint.blocks[cell].bColor).ToArray();
            var isPossible = line.All(Game.board.Cells.Contains) && colors.Distinct().Count() == 1;
            return isPossible ? colors.Length * colors.Length : 0;
        }
    }
}
