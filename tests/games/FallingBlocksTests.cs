using Whale.MatchPuzzles.FallingBlocks;
using Well = Whale.MatchPuzzles.FallingBlocks.Board;

namespace Whale.Tests.Games;

public class FallingBlocksTests
{
    readonly Play play = Play.Open(new FallingBlocksScene());

    elsGameManager Game => play.Get<elsGameManager>();

    internal GameTrial GameTrial => new(play.Tap("开始"), child => Steer(child), () => Points) { IsOver = () => !Game.IsPlaying, Seconds = 300 };

    [Fact]
    public void Full_rows_disappear_and_the_blocks_above_them_move_down()
    {
        var board = new Well();
        foreach (var y in new[] { 0, 1, 2 })
            for (var x = 0; x < Well.Width; x++)
                if (y != 1 || x == 4) board.Set(new(x, y), Tetromino.T);
        board.Set(new(7, 3), Tetromino.L);
        Assert.Equal(2, board.ClearLines());
        Assert.Equal([(new Cell(4, 0), Tetromino.T), (new Cell(7, 1), Tetromino.L)], board.Settled.Select(cell => (cell.Key, cell.Value)));
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void A_piece_can_be_rotated_beside_a_wall(int side)
    {
        var piece = new Piece(new Well(), Tetromino.I);
        piece.RotatePiece();
        while (piece.Move(new(side, 0))) { }
        Assert.Single(piece.Cells.Select(cell => cell.X).Distinct());
        Assert.True(piece.RotatePiece());
        Assert.Single(piece.Cells.Select(cell => cell.Y).Distinct());
        Assert.True(piece.HasRoom);
    }

    [Fact]
    public void A_held_button_moves_a_piece_at_once_and_then_repeatedly()
    {
        play.Tap("开始").Wait(0.2f);
        var left = Left;
        play.Down(Game.leftButton);
        Assert.Equal(left - 1, Left);
        play.Wait(0.16f);
        Assert.Equal(left - 2, Left);
        play.Wait(2);
        Assert.Equal(0, Left);
        play.Up();
    }

    [Fact]
    public void The_first_piece_fills_two_rows_with_the_move_that_the_guide_hand_shows()
    {
        play.Tap("开始").Wait(1);
        Assert.Same(Game.rightButton.Node, play.Get<GuideHand>().Target);
        play.Tap(Game.rightButton).Wait(14);
        Assert.Equal(300, Points);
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
        Assert.Empty(Game.Board.Settled);
        Assert.Equal(0, Points);
    }

    [Fact]
    public void A_child_who_never_rotates_a_piece_fills_rows_too()
    {
        play.Tap("开始").Wait(0.2f);
        var child = new SimulatedChild(play);
        child.Play(300, () => Steer(child, turns: 1), until: () => play.Texts.Contains("堆满啦！"));
        Assert.InRange(Points, 200, 2000);
    }

    int Left => Game.Piece!.Cells.Min(cell => cell.X);
    int Points => int.Parse(play.Texts.First(text => text.StartsWith("分数: "))[4..].Split('\n')[0]);

    /// <summary>
    /// Presses one key to move the falling piece towards the position where it will land lowest and leave the fewest gaps.
    /// </summary>
    void Steer(SimulatedChild child, int turns = 4)
    {
        if (Game.Piece is not { } piece) return;
        var (turn, left) = (from turned in Enumerable.Range(0, turns) from x in Enumerable.Range(0, Well.Width) select (turned, x)).MinBy(goal => Cost(Tried(piece.Shape, goal.turned, goal.x)));
        var wanted = Tried(piece.Shape, turn, left);
        if (!Form(piece.Cells).SequenceEqual(Form(wanted.Cells))) child.Tap(Key.Space);
        else if (piece.Cells.Min(cell => cell.X) is var now && now != wanted.Cells.Min(cell => cell.X)) child.Tap(now > wanted.Cells.Min(cell => cell.X) ? Key.Left : Key.Right, 0.05f);
    }

    Piece Tried(Tetromino shape, int turns, int left)
    {
        var piece = new Piece(Game.Board, shape);
        while (turns-- > 0) piece.RotatePiece();
        while (piece.Cells.Min(cell => cell.X) > left && piece.Move(Cell.Left)) { }
        while (piece.Cells.Min(cell => cell.X) < left && piece.Move(Cell.Right)) { }
        return piece;
    }

    float Cost(Piece piece)
    {
        var cells = piece.Ghost.ToHashSet();
        return cells.Sum(cell => cell.Y + 4 * Enumerable.Range(0, cell.Y).Count(y => Game.Board.IsFree(new(cell.X, y)) && !cells.Contains(new(cell.X, y))));
    }

    static IEnumerable<(int, int)> Form(IEnumerable<Cell> cells)
    {
        var all = cells.ToArray();
        return all.Select(cell => (cell.X - all.Min(other => other.X), cell.Y - all.Min(other => other.Y))).Order();
    }
}
