using Whale.MatchPuzzles.FallingBlocks;
using Board = Whale.MatchPuzzles.FallingBlocks.Board; // Otherwise, Board means the method Widgets.Board.

namespace Whale.Tests.Games;

public class FallingBlocksTests
{
    readonly Play play = Play.Open(new FallingBlocksScene());

    elsGameManager Game => play.Get<elsGameManager>();

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: child => Steer(child), Score: () => Points)
    {
        IsOver = () => !Game.IsPlaying,
        Seconds = 300,
    };

    /// <summary>The leftmost column of the falling piece.</summary>
    int Left => LeftOf(Game.Piece!);

    int Points
    {
        get
        {
            const string label = "分数: ";
            var scoreText = play.Texts.First(text => text.StartsWith(label));
            return int.Parse(scoreText[label.Length..]);
        }
    }

    [Fact]
    public void Full_rows_disappear_and_the_blocks_above_them_move_down()
    {
        var board = new Board();
        for (var x = 0; x < Board.Width; x++)
        {
            board.Set(new(x, 0), Tetromino.T);
            board.Set(new(x, 2), Tetromino.T);
        }
        board.Set(new(4, 1), Tetromino.T);
        board.Set(new(7, 3), Tetromino.L);

        var clearedRows = board.ClearLines();
        Assert.Equal(2, clearedRows);
        Assert.Equal(2, board.LandedBlocks.Count);
        Assert.Equal(Tetromino.T, board.LandedBlocks[new(4, 0)]);
        Assert.Equal(Tetromino.L, board.LandedBlocks[new(7, 1)]);
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void A_piece_can_be_rotated_beside_a_wall(int side)
    {
        var piece = new Piece(new Board(), Tetromino.I);
        piece.RotatePiece();
        while (piece.Move(new(side, 0))) { }
        var columns = piece.Cells.Select(cell => cell.X).Distinct();
        Assert.Single(columns);

        Assert.True(piece.RotatePiece());
        var rows = piece.Cells.Select(cell => cell.Y).Distinct();
        Assert.Single(rows);
        Assert.True(piece.HasRoom);
    }

    [Fact]
    public void A_held_button_moves_a_piece_at_once_and_then_repeatedly()
    {
        play.Tap("开始").Wait(0.2f);
        var start = Left;
        play.Down(Game.leftButton);
        Assert.Equal(start - 1, Left);
        play.Wait(0.16f); // The button repeats its move every 0.15 s.
        Assert.Equal(start - 2, Left);
        play.Wait(2);
        Assert.Equal(0, Left);
        play.Up();
    }

    [Fact]
    public void The_first_piece_fills_two_rows_with_the_move_that_the_guide_hand_shows()
    {
        play.Tap("开始").Wait(1);
        Assert.Same(Game.rightButton.Node, play.Get<GuideHand>().Target);
        play.Tap(Game.rightButton).Wait(14); // until the piece has landed and the rows have vanished
        const int pointsForTwoRows = 300;
        Assert.Equal(pointsForTwoRows, Points);

        // The second piece only has to be rotated.
        Assert.Same(Game.rotateButton.Node, play.Get<GuideHand>().Target);
        play.Tap(Game.rotateButton).Wait(0.1f);
        Assert.Null(play.World.Find<GuideHand>());
    }

    [Fact]
    public void A_child_fills_rows_and_an_idle_round_soon_ends_in_a_full_well()
    {
        play.Tap("开始").Wait(0.2f);
        var child = new SimulatedChild(play);
        child.Play(600, () => Steer(child), until: () => !Game.IsPlaying);
        Assert.True(Points >= 300, $"The child scored only {Points} points.");

        play.Tap(Key.Escape).Wait(0.5f).Tap("开始").Wait(180);
        Assert.Contains("堆满啦！", play.Texts);

        play.Tap("再玩一次").Wait(0.5f);
        Assert.Empty(Game.Board.LandedBlocks);
        Assert.Equal(0, Points);
    }

    [Fact]
    public void A_child_who_never_rotates_a_piece_fills_rows_too()
    {
        play.Tap("开始").Wait(0.2f);
        var child = new SimulatedChild(play);
        child.Play(300, () => Steer(child, orientations: 1), until: () => play.Texts.Contains("堆满啦！"));
        Assert.InRange(Points, 200, 2000);
    }

    // ---- The moves of a careful child ----

    /// <summary>
    /// Presses one key to move the falling piece towards the position where it will land lowest and leave the fewest gaps.
    /// </summary>
    /// <param name="orientations">Number of orientations that the child tries. With 1, the child never rotates a piece.</param>
    void Steer(SimulatedChild child, int orientations = 4)
    {
        if (Game.Piece is not { } piece) return;
        var candidates =
            from rotations in Enumerable.Range(0, orientations)
            from left in Enumerable.Range(0, Board.Width)
            select PieceAt(piece.Shape, rotations, left);
        var goal = candidates.MinBy(CostOf)!;

        var isRotated = FormOf(piece).SequenceEqual(FormOf(goal));
        if (!isRotated) child.Tap(Key.Space);
        else if (LeftOf(piece) > LeftOf(goal)) child.Tap(Key.Left, 0.05f);
        else if (LeftOf(piece) < LeftOf(goal)) child.Tap(Key.Right, 0.05f);
    }

    /// <summary>Returns a new piece that is rotated, and moved as near as possible to a column.</summary>
    Piece PieceAt(Tetromino shape, int rotations, int left)
    {
        var piece = new Piece(Game.Board, shape);
        for (var i = 0; i < rotations; i++) piece.RotatePiece();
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

    static int LeftOf(Piece piece) => piece.Cells.Min(cell => cell.X);

    /// <summary>Returns the cells of a piece relative to its lower left corner, so that its position doesn't matter.</summary>
    static IEnumerable<Cell> FormOf(Piece piece)
    {
        var corner = new Cell(LeftOf(piece), piece.Cells.Min(cell => cell.Y));
        return piece.Cells.Select(cell => cell - corner).OrderBy(cell => cell.X).ThenBy(cell => cell.Y);
    }
}
