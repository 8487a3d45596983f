using Whale.SportsBoard.ChineseChess;
using static Whale.SportsBoard.ChineseChess.XqRuleEngine;

namespace Whale.Tests.Games;

public class ChineseChessTests
{
    // ---- The rules ----

    [Fact]
    public void The_start_position_has_the_known_number_of_moves()
    {
        Assert.Equal([44, 1920, 79_666], Enumerable.Range(1, 3).Select(depth => Count(Position.Start, XqPieceColor.Red, depth)));

        static int Count(Position position, XqPieceColor color, int depth) => depth == 1
            ? GetPossibleMoves(position, color).Count()
            : GetPossibleMoves(position, color).Sum(move => Count(position.After(move), Other(color), depth - 1));
    }

    /// <summary>The last argument lists the legal moves, each as column and row.</summary>
    [Theory]
    [InlineData("a soldier has not crossed the river", "....g....|.........|.........|.........|.........|....S....|.........|.........|.........|...G.....", 4, 4, "45")]
    [InlineData("a soldier beyond the river", "....g....|.........|.........|.........|....S....|.........|.........|.........|.........|...G.....", 4, 5, "35 46 55")]
    [InlineData("a soldier on the last rank", "S....g...|.........|.........|.........|.........|.........|.........|.........|.........|...G.....", 0, 9, "19")]
    [InlineData("a blocked elephant stays on its side", "....g....|.........|.........|.........|.........|..E......|.s.......|.........|.........|...G.....", 2, 4, "42")]
    [InlineData("a horse can't jump over its neighbour", "....g....|.........|.........|.........|.........|.........|.........|.........|.S.......|.H.G.....", 1, 0, "31")]
    [InlineData("a cannon needs one screen", "...g.....|.........|h........|.........|s........|.........|.........|CS.s.....|.........|...G.....", 0, 2, "00 01 03 04 07 32")]
    [InlineData("a piece between the generals stays there", "....g....|.........|.........|.........|.........|.........|.........|.........|....R....|....G....", 4, 1, "42 43 44 45 46 47 48 49")]
    public void Each_piece_has_exactly_its_legal_moves(string what, string board, int x, int y, string goals)
    {
        var found = GetPossibleMoves(new Position(board.Replace('|', '\n')), new Cell(x, y)).Select(to => $"{to.X}{to.Y}").Order();
        Assert.True(goals == string.Join(" ", found), $"The legal moves lead to {goals}, but the game found {string.Join(" ", found)}: {what}.");
    }

    [Theory]
    [InlineData("...ga....|....a....|.........|.........|.........|.........|.........|.........|.........|....G....", true)]
    [InlineData("...g.....|.........|.........|.........|.........|.........|.........|.........|.........|....GR...", false)]
    [InlineData("..eg..e..|.........|.........|.........|.........|.........|.........|.........|.........|...AGA...", true)]
    public void A_game_is_a_draw_when_no_attacking_piece_is_left(string board, bool isDraw) =>
        Assert.Equal(isDraw, IsDraw(new Position(board.Replace('|', '\n'))));

    // ---- The opponent ----

    /// <summary>
    /// The simulated child always sees a winning move. If there is none, they usually capture a piece, even if they lose a better one.
    /// </summary>
    [Fact]
    public void A_child_beats_the_lowest_difficulty_and_each_next_one_is_harder()
    {
        var wins = Enumerable.Range(1, 3).Select(difficulty => Enumerable.Range(0, 40).AsParallel().Sum(seed => Result(difficulty, new Dice(seed)))).ToArray();
        Assert.True(wins[0] >= 32 && wins[0] > wins[1] && wins[1] > wins[2], $"Of 40 games at each difficulty, the child won {string.Join(", ", wins)}.");
    }

    static int Result(int difficulty, Dice dice)
    {
        var position = Position.Start;
        for (var moves = 0; moves < 100; moves++)
        {
            if (ChildsMove(position, dice) is not { } move) return -1;
            position = position.After(move);
            if (!GetPossibleMoves(position, XqPieceColor.Black).Any()) return 1;
            if (IsDraw(position)) return 0;
            position = position.After(new Strategy(position, difficulty, dice).GetBestMove());
        }
        return 0;
    }

    static Move? ChildsMove(Position position, Dice dice)
    {
        Move[] moves = [.. GetPossibleMoves(position, XqPieceColor.Red)];
        return moves.Length == 0 ? null : moves.MaxBy(move =>
            (position[move.To] == null ? 0 : 10)
            + (GetPossibleMoves(position.After(move), XqPieceColor.Black).Any() ? 0 : 100)
            + dice.Range(0, 12));
    }

    // ---- Tests that move pieces on the screen ----

    readonly Play play = Play.Open(new ChineseChessScene()).Tap("简单").Wait(0.5f);

    readonly Dice dice = new(3);

    /// <summary>The child's next move, and the position for which it was chosen.</summary>
    (Position? Position, Move? Move) plan;

    XqGameManager Game => play.Get<XqGameManager>();

    internal GameTrial GameTrial => new(play.Tap("开始"), MakeMove, () => Game.winImage.IsRunning ? 1 : 0) { Seconds = 600 };

    void MakeMove(SimulatedChild child)
    {
        if (!Game.IsChildsTurn) return;
        if (plan.Position != Game.Position) plan = (Game.Position, ChildsMove(Game.Position, dice));
        if (plan.Move is { } move) child.Tap(OnScreen(play.World.FindAll<XqPiece>().Exists(piece => piece.glow.Node.IsActive) ? move.To : move.From));
    }

    [Fact]
    public void Two_wins_bring_a_stronger_opponent()
    {
        play.Tap("开始");
        for (var game = 1; game <= 2; game++)
        {
            Assert.Contains("1级", play.Texts);
            play.Until(() => !Game.IsPlaying, () =>
            {
                var move = ChildsMove(Game.Position, dice)!.Value;
                Touch(move.From);
                Touch(move.To);
                play.Wait(1.1f);
            });
            Assert.True(Game.winImage.IsRunning);
            play.Wait(4);
            Assert.Same(Position.Start, Game.Position);
        }
        Assert.Contains("2级", play.Texts);
    }

    [Fact]
    public void The_guide_hand_shows_the_first_move()
    {
        play.Tap("开始");
        Touch(new(0, 0));
        Assert.Equal(OnScreen(new(0, 1)), PlaceOfHand());
        Touch(new(0, 0));
        Assert.Equal(OnScreen(new(4, 3)), PlaceOfHand());
        Assert.False(play.World.FindNode("Verdict"), "Releasing a piece counted as a mistake.");
        Touch(new(4, 3));
        Touch(new(4, 4));
        Assert.False(play.World.FindNode("Hand"));

        Vector2 PlaceOfHand() => play.Frames(1).World.Pointer.ScreenPositionOf(play.Get("Hand"));
    }

    [Fact]
    public void A_child_moves_only_red_pieces_and_a_new_game_cancels_the_computers_move()
    {
        play.Tap("开始");
        Touch(new(0, 6));
        Touch(new(0, 5));
        Assert.Same(Position.Start, Game.Position);
        Touch(new(0, 3));
        Touch(new(0, 4));
        Assert.Contains("黑方回合", play.Texts);
        var thinking = Game.Position;
        Touch(new(2, 3));
        Touch(new(2, 4));
        Assert.Same(thinking, Game.Position);
        play.Tap("Restart").Wait(0.6f).Tap("Restart").Wait(2);
        Assert.Same(Position.Start, Game.Position);
        Touch(new(0, 3));
        Touch(new(0, 4));
        play.Tap(Key.Escape).Wait(2).Tap("开始").Wait(2);
        Assert.Same(Position.Start, Game.Position);
    }

    [Fact]
    public void A_piece_can_be_dragged_to_a_legal_position()
    {
        play.Tap("开始");
        Draw(new(0, 3), new(3, 5));
        Assert.Same(Position.Start, Game.Position);
        Assert.Contains(play.World.FindAll<XqPiece>(), piece => piece.Node.LocalPosition2D == new Vector2(-4, -1.5f));
        Draw(new(0, 3), new(0, 4));
        Assert.NotNull(Game.Position[new(0, 4)]);
        play.Wait(1);
        Draw(new(8, 3), new(8, 4));
        Assert.NotNull(Game.Position[new(8, 4)]);

        void Draw(Cell from, Cell to) => play.Down(OnScreen(from)).MoveTo(OnScreen(to)).Wait(0.1f).Up().Wait(0.4f);
    }

    void Touch(Cell point) => play.Tap(OnScreen(point));
    Vector2 OnScreen(Cell point) => play.World.Pointer.WorldToScreen(new(point.X - 4, point.Y - 4.5f, 0));
}
