using Whale.MatchPuzzles.FallingBlocks;
using Board = Whale.MatchPuzzles.FallingBlocks.Board; // Otherwise, Board means the method Widgets.Board.

namespace Whale.Tests.Games;

public class FallingBlocksTests
{
    const int PointsForTwoRows = 300;

    readonly Play play = Play.Open(new FallingBlocksScene());
    readonly FallingBlocksPlayer player;

    public FallingBlocksTests() => player = new(play);

    elsGameManager Game => play.Get<elsGameManager>();

    /// <summary>The leftmost column of the falling piece.</summary>
    int Left => FallingBlocksPlayer.LeftOf(Game.Piece!);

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
        // The lowest row and the third one are full. The two rows above them have one block each.
        var board = new Board(width: 10, height: 4);
        for (var x = 0; x < board.Width; x++)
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
        // The long piece stands upright beside the wall.
        var piece = new Piece(new Board(width: 10, height: 14), Tetromino.I);
        piece.RotatePiece();
        while (piece.Move(new(side, 0))) { } // Move returns false at the wall.
        var columns = piece.Cells.Select(cell => cell.X).Distinct();
        Assert.Single(columns);

        // Then it lies in one row.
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
        play.Wait(0.6f); // A young child's tap can last this long.
        Assert.Equal(start - 1, Left);
        play.Wait(0.1f);
        Assert.Equal(start - 2, Left);
        play.Wait(2);
        Assert.Equal(0, Left);
        play.Up();
    }

    [Fact]
    public void The_first_piece_fills_two_rows_with_the_move_that_the_guide_hand_shows()
    {
        // A child's first round begins with two rows that are full except for a gap, into which the first piece fits.
        play.Tap("开始").Wait(1);
        Assert.Same(Game.rightButton.Node, play.Get<GuideHand>().Target);
        play.Tap(Game.rightButton).Wait(0.1f);
        Assert.Same(Game.downButton.Node, play.Get<GuideHand>().Target);
        play.Down(Game.downButton).Wait(4).Up(); // until the piece has landed and the rows have vanished
        Assert.Equal(PointsForTwoRows, Points);

        // The second piece only has to be rotated.
        Assert.Same(Game.rotateButton.Node, play.Get<GuideHand>().Target);
        play.Tap(Game.rotateButton).Wait(0.1f);
        Assert.Same(Game.downButton.Node, play.Get<GuideHand>().Target);
    }

    [Fact]
    public void A_child_fills_rows()
    {
        play.Tap("开始").Wait(0.2f);
        var child = new SimulatedChild(play);
        child.Play(600, () => player.Steer(child), until: () => !Game.IsPlaying);
        // The first two rows don't count, because they only lack the first piece.
        Assert.True(Points > PointsForTwoRows, $"The child scored only {Points} points.");
    }

    [Fact]
    public void An_idle_round_soon_ends_in_a_full_well_and_the_next_one_begins_like_the_first()
    {
        play.Tap("开始").Wait(0.5f);
        var initialBlocks = Game.Board.LandedBlocks.Count;
        play.Wait(180);
        Assert.Contains("堆满啦！", play.Texts);

        play.Tap("再玩一次").Wait(0.5f);
        Assert.Equal(initialBlocks, Game.Board.LandedBlocks.Count);
        Assert.Equal(0, Points);
    }

    [Fact]
    public void A_child_who_never_rotates_a_piece_fills_rows_too()
    {
        play.Tap("开始").Wait(0.2f);
        var child = new SimulatedChild(play);
        // The child may need several rounds until they fill more than the two prepared rows of the first one.
        var totalPoints = 0;
        for (var round = 1; round <= 10 && totalPoints <= PointsForTwoRows; round++)
        {
            child.Play(300, () => player.Steer(child, orientations: 1), until: () => play.Texts.Contains("堆满啦！"));
            totalPoints += Points;
            play.Tap("再玩一次").Wait(0.2f);
        }
        Assert.True(totalPoints > PointsForTwoRows, $"The child scored only {totalPoints} points.");
        Assert.Empty(Game.Board.LandedBlocks); // Only beginners get two prepared rows.
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: child => player.Steer(child), Score: () => Points)
    {
        IsOver = () => !Game.IsPlaying,
        Seconds = 300,
    };
}
