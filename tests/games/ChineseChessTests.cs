using Whale.SportsBoard.ChineseChess;
using static Whale.SportsBoard.ChineseChess.XqRuleEngine;

namespace Whale.Tests.Games;

public class ChineseChessTests
{
    /// <summary>The computer answers after a second. Another 0.75 s later, the child has seen its move and may touch the board.</summary>
    const float SecondsToNextTurn = 1.8f;

    // First, the child chooses how narrow the stripes in the background are. The button for wide ones is called 简单 (easy).
    readonly Play play = Play.Open(new ChineseChessScene()).Tap("简单").Wait(0.5f);
    readonly ChineseChessPlayer player;

    public ChineseChessTests() => player = new(play);

    XqGameManager Game => play.Get<XqGameManager>();

    /// <summary>Whether the trophy is visible after a game that the child has won.</summary>
    bool HasWon => Game.winImage.Node.IsActiveInTree;

    // ---- The rules ----

    [Theory]
    [InlineData(1, 44)]
    [InlineData(2, 1920)]
    [InlineData(3, 79_666)]
    public void The_start_position_has_the_known_number_of_moves(int depth, int expectedCount)
    {
        Assert.Equal(expectedCount, CountMoves(BoardState.Start, XqPieceColor.Red, depth));

        static int CountMoves(BoardState position, XqPieceColor color, int depth)
        {
            var moves = GetPossibleMoves(position, color);
            if (depth == 1) return moves.Count();
            return moves.Sum(move => CountMoves(position.After(move), Other(color), depth - 1));
        }
    }

    /// <param name="pieces">
    /// The first piece is the one to move. "S44" is a red soldier in column 4 and row 4. <see cref="PositionWith"/> explains all letters.
    /// </param>
    /// <param name="expectedMoves">The points to which the piece can move, each as column and row.</param>
    [Theory]
    [InlineData("a soldier has not crossed the river", "S44 G30 g49", "45")]
    [InlineData("a soldier beyond the river", "S45 G30 g49", "35 46 55")]
    [InlineData("a soldier on the last rank", "S09 G30 g59", "19")]
    [InlineData("a blocked elephant stays on its side", "E24 s13 G30 g49", "42")]
    [InlineData("a horse can't jump over its neighbour", "H10 S11 G30 g49", "31")]
    [InlineData("a cannon has to jump over one piece to capture another", "C02 S12 s32 s05 h07 G30 g39", "00 01 03 04 07 32")]
    [InlineData("a piece between the generals stays there", "R41 G40 g49", "42 43 44 45 46 47 48 49")]
    public void Each_piece_has_exactly_its_legal_moves(string description, string pieces, string expectedMoves)
    {
        var from = PointOf(pieces.Split(' ')[0]);
        var goals = GetPossibleMoves(PositionWith(pieces), from).Select(to => $"{to.X}{to.Y}").Order();
        var moves = string.Join(" ", goals);
        Assert.True(expectedMoves == moves, $"The legal moves lead to {expectedMoves}, but the game found {moves}: {description}.");
    }

    /// <summary>
    /// Creates a position from pieces such as "S44", a soldier in column 4 and row 4. Both count from 0, and the red side is at row 0.
    /// Capital letters are red pieces: general (G), advisor (A), elephant (E), chariot (R), horse (H), cannon (C) and soldier (S).
    /// </summary>
    static BoardState PositionWith(string pieces)
    {
        var letters = pieces.Split(' ').ToDictionary(PointOf, piece => piece[0]);
        var rowsFromTop = Enumerable.Range(0, BoardState.BOARD_HEIGHT).Reverse().Select(RowText);
        return new(string.Join('\n', rowsFromTop));

        string RowText(int y)
        {
            var columns = Enumerable.Range(0, BoardState.BOARD_WIDTH);
            return string.Concat(columns.Select(x => letters.GetValueOrDefault(new(x, y), '.')));
        }
    }

    /// <summary>Returns the point of a piece such as "S44".</summary>
    static Cell PointOf(string piece) => new(piece[1] - '0', piece[2] - '0');

    [Theory]
    [InlineData("G40 g39 a49 a48", true)] // Advisors can't attack,
    [InlineData("G40 A30 A50 g39 e29 e69", true)] // and neither can elephants.
    [InlineData("G40 R50 g39", false)] // A chariot can.
    public void A_game_is_a_draw_when_no_attacking_piece_is_left(string pieces, bool isDraw) =>
        Assert.Equal(isDraw, IsDraw(PositionWith(pieces)));

    static bool IsDraw(BoardState position) => XqRuleEngine.IsDraw(position, childsColor: XqPieceColor.Red);

    [Fact]
    public void A_child_who_can_no_longer_attack_gets_a_draw_after_40_moves_without_a_capture()
    {
        var position = PositionWith("G40 E20 g39 r29");
        Assert.False(IsDraw(AfterQuietMoves(position, 39)));
        Assert.True(IsDraw(AfterQuietMoves(position, 40)));

        var chariotCapturesElephant = new Move(new(2, 9), new(2, 0));
        var positionAfterCapture = AfterQuietMoves(position, 39).After(chariotCapturesElephant);
        Assert.False(IsDraw(AfterQuietMoves(positionAfterCapture, 39)));

        var childCanAttack = PositionWith("G40 S20 g39 r29");
        Assert.False(IsDraw(AfterQuietMoves(childCanAttack, 100)));
    }

    /// <summary>Moves the red general back and forth.</summary>
    static BoardState AfterQuietMoves(BoardState position, int moveCount)
    {
        var home = new Cell(4, 0);
        var nextPoint = home + Cell.Up;
        for (var move = 1; move <= moveCount; move++)
        {
            var isGeneralAtHome = position[home] != null;
            position = position.After(isGeneralAtHome ? new(home, nextPoint) : new(nextPoint, home));
        }
        return position;
    }

    // ---- The opponent ----

    [Fact]
    public void A_child_beats_the_lowest_difficulty_and_each_next_one_is_harder()
    {
        var easyLead = PlayFortyGames(difficulty: 1);
        var mediumLead = PlayFortyGames(difficulty: 2);
        var hardLead = PlayFortyGames(difficulty: 3);
        Assert.InRange(easyLead, 32, 40);
        Assert.True(easyLead > mediumLead, $"The lead was {easyLead} at the lowest difficulty, but {mediumLead} at the second.");
        Assert.True(mediumLead > hardLead, $"The lead was {mediumLead} at the second difficulty, but {hardLead} at the third.");
    }

    /// <summary>Returns the child's lead: the number of games that the child wins, minus the number that the computer wins.</summary>
    static int PlayFortyGames(int difficulty) => Enumerable.Range(0, 40).AsParallel().Sum(seed => PlayGame(difficulty, seed));

    /// <summary>Returns 1 if the child wins, -1 if the computer wins, and 0 for a draw.</summary>
    static int PlayGame(int difficulty, int seed)
    {
        var dice = new Dice(seed);
        var position = BoardState.Start;
        for (var moves = 0; moves < 100; moves++)
        {
            if (ChineseChessPlayer.ChooseMove(position, dice) is not { } move) return -1;
            position = position.After(move);
            if (!GetPossibleMoves(position, XqPieceColor.Black).Any()) return 1;
            if (IsDraw(position)) return 0;

            var computersMove = new Strategy(position, XqPieceColor.Black, difficulty, dice).GetBestMove();
            position = position.After(computersMove);
        }
        return 0;
    }

    // ---- Tests that move pieces on the screen ----

    [Fact]
    public void Two_wins_bring_a_stronger_opponent()
    {
        var dice = new Dice(3);
        play.Tap("开始");
        for (var game = 1; game <= 2; game++)
        {
            Assert.Contains("1级", play.Texts);
            play.Until(() => !Game.IsPlaying, MakeMove);
            Assert.True(HasWon);
            play.Wait(4); // The next game begins 4 s after a win.
            Assert.Same(BoardState.Start, Game.BoardState);
        }
        Assert.Contains("2级", play.Texts);

        void MakeMove()
        {
            var move = ChineseChessPlayer.ChooseMove(Game.BoardState, dice)!.Value;
            Tap(move.From);
            Tap(move.To);
            play.Wait(SecondsToNextTurn);
        }
    }

    [Fact]
    public void The_guide_hand_shows_the_first_move()
    {
        var chariot = new Cell(0, 0);
        var soldier = new Cell(4, 3);
        play.Tap("开始");
        Tap(chariot);
        AssertHandAt(chariot + Cell.Up); // a point to which the selected piece can move
        Tap(chariot); // As part of a double tap, this doesn't deselect the piece.
        AssertHandAt(chariot + Cell.Up);
        play.Wait(0.75f);
        Tap(chariot); // A later tap does.
        AssertHandAt(soldier);
        var markOfMistake = play.World.FindNode("Verdict");
        Assert.False(markOfMistake, "Releasing a piece counted as a mistake.");

        Tap(soldier);
        Tap(soldier + Cell.Up);
        Assert.False(play.World.FindNode("Hand"));

        void AssertHandAt(Cell point)
        {
            play.Frames(1);
            Assert.Equal(player.PositionOnScreen(point), play.World.Viewport.ScreenPositionOf(play.Get("Hand")));
        }
    }

    [Fact]
    public void A_child_moves_only_red_pieces_and_only_in_their_turn()
    {
        play.Tap("开始");
        Tap(new(0, 6)); // a black soldier
        Tap(new(0, 5));
        Assert.Same(BoardState.Start, Game.BoardState);

        MoveLeftSoldier();
        Assert.Contains("黑方回合", play.Texts);

        var positionAfterMove = Game.BoardState;
        Tap(new(2, 3)); // the next red soldier
        Tap(new(2, 4));
        Assert.Same(positionAfterMove, Game.BoardState);
    }

    [Fact]
    public void A_child_who_plays_black_moves_after_the_computer()
    {
        var play = Play.Open(new ChineseChessScene { AIColor = XqPieceColor.Red }).Tap("简单").Wait(0.5f);
        Assert.Contains("点一下黑棋，再点它要去的地方。让红棋的帅没路可走！", play.Texts);
        play.Tap("开始");
        Assert.Contains("红方回合", play.Texts);
        play.Wait(SecondsToNextTurn);
        Assert.Contains("黑方回合", play.Texts);

        var child = new ChineseChessPlayer(play);
        play.Tap(child.PositionOnScreen(new(0, 6))); // a black soldier
        play.Tap(child.PositionOnScreen(new(0, 5)));
        Assert.Contains("红方回合", play.Texts);
    }

    [Fact]
    public void A_touch_right_after_the_computers_move_selects_no_piece()
    {
        play.Tap("开始");
        MoveLeftSoldier();
        play.Wait(1.1f);
        Assert.True(Game.IsChildsTurn);
        Tap(new(8, 3));
        Assert.DoesNotContain(play.World.FindAll<XqPiece>(), piece => piece.glow.Node.IsActive);
    }

    [Fact]
    public void Two_people_can_play_while_the_computer_is_disabled()
    {
        play.Get<XqAIPlayer>().IsEnabled = false;
        play.Tap("开始");
        MoveLeftSoldier();
        Tap(new(0, 6)); // a black soldier
        Tap(new(0, 5));
        Assert.NotNull(Game.BoardState[new(0, 5)]);
        Assert.Contains("红方回合", play.Texts);
    }

    [Fact]
    public void A_new_game_cancels_the_computers_move()
    {
        play.Tap("开始");
        MoveLeftSoldier();
        play.Tap("Restart").Wait(0.6f);
        play.Tap("Restart").Wait(2); // The second tap confirms the restart.
        Assert.Same(BoardState.Start, Game.BoardState);
    }

    [Fact]
    public void Leaving_a_game_cancels_the_computers_move()
    {
        play.Tap("开始");
        MoveLeftSoldier();
        play.Tap(Key.Escape).Wait(2);
        play.Tap("开始").Wait(2);
        Assert.Same(BoardState.Start, Game.BoardState);
    }

    [Fact]
    public void A_piece_can_be_dragged_to_a_legal_position()
    {
        play.Tap("开始");
        Drag(new(0, 3), new(0, 4));
        Assert.NotNull(Game.BoardState[new(0, 4)]);
        play.Wait(SecondsToNextTurn);
        Drag(new(8, 3), new(8, 4));
        Assert.NotNull(Game.BoardState[new(8, 4)]);
    }

    [Fact]
    public void A_piece_that_is_dragged_to_an_illegal_position_returns()
    {
        play.Tap("开始");
        var soldier = new Cell(0, 3);
        Drag(soldier, new(3, 5));
        Assert.Same(BoardState.Start, Game.BoardState);
        var soldierPosition = ChineseChessPlayer.PositionInWorld(soldier);
        Assert.Contains(play.World.FindAll<XqPiece>(), piece => piece.Node.LocalPosition2D == soldierPosition);
    }

    [Fact]
    public void A_dragged_piece_returns_if_another_window_interrupts_the_child()
    {
        play.Tap("开始");
        play.Down(player.PositionOnScreen(new(0, 3)));
        play.MoveTo(player.PositionOnScreen(new(0, 4))).Wait(0.1f);
        play.World.ReportFocus(false);
        play.Wait(1).World.ReportFocus(true);
        play.Wait(1);
        Assert.Same(BoardState.Start, Game.BoardState);
    }

    void Drag(Cell from, Cell to)
    {
        play.Down(player.PositionOnScreen(from));
        play.MoveTo(player.PositionOnScreen(to)).Wait(0.1f);
        play.Up().Wait(0.4f);
    }

    void MoveLeftSoldier()
    {
        Tap(new(0, 3));
        Tap(new(0, 4));
    }

    void Tap(Cell point) => play.Tap(player.PositionOnScreen(point));

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: player.MakeMove, Score: () => HasWon ? 1 : 0) { Seconds = 600 };
}
