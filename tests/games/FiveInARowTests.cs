using Whale.SportsBoard.FiveInARow;

namespace Whale.Tests.Games;

public class FiveInARowTests
{
    /// <summary>The computer answers after a second. Another 0.75 s later, the child has seen its move and may touch the board.</summary>
    const float SecondsToNextTurn = 1.8f;

    static readonly int Centre = FiveInARowPlayer.Centre;

    static readonly int[] AllSpots =
    [
        .. from x in Enumerable.Range(0, BoardState.BOARD_SIZE)
           from y in Enumerable.Range(0, BoardState.BOARD_SIZE)
           select BoardState.SpotAt(x, y),
    ];

    /// <summary>
    /// Half of the board's spots, marked "x" in two rows that alternate. Neither on these spots nor on the others are there more than two
    /// neighbours in a line.
    /// </summary>
    static readonly int[] ScatteredSpots =
    [
        .. from y in Enumerable.Range(0, BoardState.BOARD_SIZE)
           let row = y % 2 == 0 ? "xx..xx..xx..x" : "..xx..xx..xx."
           from x in Enumerable.Range(0, BoardState.BOARD_SIZE)
           where row[x] == 'x'
           select BoardState.SpotAt(x, y),
    ];

    // First, the child chooses how narrow the stripes in the background are. The button for wide ones is called 简单 (easy).
    readonly Play play = Play.Open(new FiveInARowScene()).Tap("简单").Wait(0.5f);
    readonly FiveInARowPlayer player;

    public FiveInARowTests() => player = new(play);

    GoGameManager Game => play.Get<GoGameManager>();

    [Fact]
    public void A_child_who_wins_meets_a_stronger_opponent_on_an_empty_board()
    {
        play.Tap("开始");
        for (var level = 1; level <= 3; level++)
        {
            Assert.Contains($"挑战：{level}", play.Texts);
            WinWithStrategy();
            play.Wait(2);
            Assert.True(AllSpots.All(Game.BoardState.IsFree));
        }
    }

    /// <summary>Lets the strongest computer player choose the child's moves.</summary>
    void WinWithStrategy()
    {
        // The strategy always plays with the white stones, so it gets a board on which the child's stones are white.
        var swappedBoard = new BoardState();
        play.Until(() => Game.winImage.Node.IsActiveInTree, act: () =>
        {
            // Adds the computer's latest stone, which is black on that board.
            var newStones = AllSpots.Where(spot => swappedBoard.IsFree(spot) && !Game.BoardState.IsFree(spot));
            foreach (var spot in newStones) swappedBoard.Place(spot, Player.Black);

            var isFirstMove = !swappedBoard.Candidates.Any();
            var move = isFirstMove ? Centre : new Strategy(swappedBoard, level: 11, new Dice(1)).BestMove();
            swappedBoard.Place(move, Player.White);
            Tap(move);
            play.Wait(SecondsToNextTurn);
        });
    }

    [Fact]
    public void A_child_who_never_makes_a_row_loses_and_repeats_the_level()
    {
        play.Tap("开始");
        foreach (var spot in ScatteredSpots)
        {
            if (play.Texts.Contains("你输了！")) break;
            if (Game.BoardState.IsFree(spot)) Tap(spot);
            play.Wait(SecondsToNextTurn);
        }
        play.Tap("再玩一次");
        Assert.Contains("挑战：1", play.Texts);
        Assert.True(AllSpots.All(Game.BoardState.IsFree));
    }

    [Fact]
    public void A_lost_game_weakens_the_computer_until_the_child_has_won_four()
    {
        play.Tap("开始");
        // The child has the black stones.
        FinishGame(winner: Player.Black);
        FinishGame(winner: Player.Black);
        FinishGame(winner: Player.White);
        play.Tap("再玩一次");
        Assert.Equal(3, Game.CurrentLevel);
        Assert.Equal(2, Game.Strength); // one lower, because of the lost game

        for (var win = 0; win < 4; win++) FinishGame(winner: Player.Black);
        Assert.Equal(7, Game.CurrentLevel);
        Assert.Equal(7, Game.Strength); // The lost game no longer counts.
    }

    /// <summary>Places stones for both players. Those of the winner lie side by side, and those of the other one have gaps.</summary>
    void FinishGame(Player winner)
    {
        var blackStep = winner == Player.Black ? 1 : 2;
        var whiteStep = winner == Player.White ? 1 : 2;
        for (var move = 0; Game.IsPlaying; move++)
        {
            Game.TryPlacePiece(BoardState.SpotAt(move * blackStep, 0));
            Game.TryPlacePiece(BoardState.SpotAt(move * whiteStep, 6));
        }
        play.Wait(4); // The next level begins 3 s after a win.
    }

    [Fact]
    public void A_full_board_without_five_in_a_row_is_a_draw()
    {
        play.Tap("开始");

        var otherSpots = AllSpots.Except(ScatteredSpots).ToArray();
        for (var move = 0; move < AllSpots.Length; move++)
        {
            var spots = move % 2 == 0 ? ScatteredSpots : otherSpots;
            Game.TryPlacePiece(spots[move / 2]);
        }
        play.Wait(1);
        Assert.Contains("平局！", play.Texts);
    }

    [Fact]
    public void The_computer_answers_after_a_second_and_occupied_spots_stay_as_they_are()
    {
        play.Tap("开始");
        Tap(Centre);
        Tap(BoardState.SpotAt(6, 5)); // has no effect while the computer thinks
        play.Wait(0.9f);
        Assert.Single(OccupiedSpots);
        play.Wait(0.1f);
        Assert.Equal(2, OccupiedSpots.Length);

        Tap(BoardState.SpotAt(0, 0)); // has no effect, because the child can't have seen the computer's stone yet
        Assert.Equal(2, OccupiedSpots.Length);
        play.Wait(0.75f);
        Tap(Centre); // has no effect, because a stone is already there
        Tap(BoardState.SpotAt(0, 0));
        play.Wait(1);
        Assert.Equal(4, OccupiedSpots.Length);
    }

    int[] OccupiedSpots => Array.FindAll(AllSpots, spot => !Game.BoardState.IsFree(spot));

    [Fact]
    public void The_same_seed_gives_the_same_game()
    {
        // Another instance of this class opens another game, with the same seed.
        var otherGame = new FiveInARowTests();
        PlayTwoMoves();
        otherGame.PlayTwoMoves();
        Assert.Equal(OccupiedSpots, otherGame.OccupiedSpots);
    }

    void PlayTwoMoves()
    {
        play.Tap("开始");
        Tap(Centre);
        play.Wait(SecondsToNextTurn);
        Tap(BoardState.SpotAt(0, 0));
        play.Wait(SecondsToNextTurn);
    }

    void Tap(int spot) => play.Tap(player.PositionOnScreen(spot));

    // ---- The opponent ----

    /// <param name="row">The child's stones are "x", and the computer's are "o".</param>
    /// <param name="goodMoves">Columns of the row in which the computer may place its stone.</param>
    [Theory]
    [InlineData(1, ".xxxx..oooo.", 6, 11)]
    [InlineData(11, ".xxxx..oooo.", 6, 11)]
    [InlineData(6, "oxxxx.......", 5)]
    [InlineData(11, "....xxx.....", 3, 7)]
    public void The_computer_wins_if_it_can_and_otherwise_stops_the_child(int level, string row, params int[] goodMoves)
    {
        var board = new BoardState();
        for (var x = 0; x < row.Length; x++)
        {
            if (row[x] == '.') continue;
            var stone = row[x] == 'x' ? Player.Black : Player.White;
            board.Place(BoardState.SpotAt(x, 6), stone);
        }
        var move = new Strategy(board, level, new Dice(1)).BestMove();
        Assert.Contains(move, goodMoves.Select(x => BoardState.SpotAt(x, 6)));
    }

    [Fact]
    public void A_computer_that_isnt_friendly_never_overlooks_four_in_a_row()
    {
        var board = new BoardState();
        foreach (var x in new[] { 0, 1, 2, 3 }) board.Place(BoardState.SpotAt(x, 6), Player.Black);
        for (var seed = 1; seed <= 20; seed++)
        {
            var strategy = new Strategy(board, level: 1, new Dice(seed)) { IsFriendly = false };
            Assert.Equal(BoardState.SpotAt(4, 6), strategy.BestMove());
        }
    }

    [Theory]
    [InlineData(10)]
    [InlineData(11)]
    public void The_computer_blocks_three_in_a_row_before_it_makes_three(int level)
    {
        var board = new BoardState();
        foreach (var x in new[] { 4, 5, 6 }) board.Place(BoardState.SpotAt(x, 6), Player.Black);
        foreach (var x in new[] { 5, 6 }) board.Place(BoardState.SpotAt(x, 3), Player.White);
        int[] blockingMoves = [BoardState.SpotAt(3, 6), BoardState.SpotAt(7, 6)];

        var move = new Strategy(board, level, new Dice(1)).BestMove();
        Assert.Contains(move, blockingMoves);
    }

    /// <summary>Plays 200 games at each level against a simulated child who overlooks half of the computer's threats.</summary>
    [Fact]
    public void Each_level_is_slightly_harder_than_the_one_before()
    {
        var levels = Enumerable.Range(1, 11);
        var wins = levels.Select(CountWins).ToArray();
        Assert.InRange(wins[0], 180, 200);
        Assert.InRange(wins[^1], 0, 20);

        // Luck decides some games, so the child may win a few games more on the harder level.
        const int maxLuckyWins = 6;
        for (var i = 1; i < wins.Length; i++)
        {
            var fewerWins = wins[i - 1] - wins[i];
            Assert.InRange(fewerWins, -maxLuckyWins, 50);
        }

        static int CountWins(int level) => Enumerable.Range(0, 200).Count(seed => ChildWins(level, new Dice(seed)));
    }

    static bool ChildWins(int level, Dice dice)
    {
        var board = new BoardState();
        var player = Player.Black;
        while (true)
        {
            var isChildsTurn = player == Player.Black;
            var move = isChildsTurn ? FiveInARowPlayer.ChooseMove(board, dice) : new Strategy(board, level, dice).BestMove();
            board.Place(move, player);
            if (board.FiveThrough(move).Any()) return isChildsTurn;
            player = BoardState.Other(player);
        }
    }

    [Theory]
    [InlineData(6)]
    [InlineData(11)]
    public void The_computer_varies_its_answer_to_the_same_move(int level)
    {
        var board = new BoardState();
        board.Place(Centre, Player.Black);
        var answers = Enumerable.Range(1, 20).Select(seed => new Strategy(board, level, new Dice(seed)).BestMove());
        Assert.True(answers.Distinct().Count() > 2);
    }

    [Fact]
    public void The_value_of_a_position_is_correct_after_every_move()
    {
        // Each move adds a stone at a random position, or removes the one that is already there.
        var board = new BoardState();
        var stones = new Dictionary<(int X, int Y), Player>();
        var dice = new Dice(1);
        for (var move = 0; move < 500; move++)
        {
            var x = dice.Range(0, 13);
            var y = dice.Range(0, 13);
            if (stones.Remove((x, y))) board.Remove(BoardState.SpotAt(x, y));
            else
            {
                var player = dice.Chance(0.6f) ? Player.Black : Player.White;
                stones[(x, y)] = player;
                board.Place(BoardState.SpotAt(x, y), player);
            }
            Assert.Equal(FiveInARowWorth.Calculate(stones, Player.Black), board.Worth(Player.Black));
            Assert.Equal(FiveInARowWorth.Calculate(stones, Player.White), board.Worth(Player.White));
        }
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: player.PlaceStone, Score: () => Game.CurrentLevel) { Seconds = 300 };
}
