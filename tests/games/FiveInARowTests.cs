using Whale.SportsBoard.FiveInARow;

namespace Whale.Tests.Games;

public class FiveInARowTests
{
    static readonly int[] Spots =
        [.. from x in Enumerable.Range(0, 13) from y in Enumerable.Range(0, 13) select Position.SpotAt(x, y)];

    readonly Play play = Play.Open(new FiveInARowScene()).Tap("简单").Wait(0.5f);

    readonly Dice dice = new(1);

    GoGameManager Game => play.Get<GoGameManager>();

    internal GameTrial GameTrial => new(play.Tap("开始"), PlaceStone, () => Game.CurrentLevel) { Seconds = 300 };

    void PlaceStone(SimulatedChild child)
    {
        if (Game.IsPlaying && Game.CurrentPlayer == Player.Black) child.Tap(OnScreen(ChildsMove(Game.Position, dice), play));
    }

    [Fact]
    public void A_child_who_wins_meets_a_stronger_opponent_on_an_empty_board()
    {
        play.Tap("开始");
        for (var level = 1; level <= 3; level++)
        {
            Assert.Contains($"挑战：{level}", play.Texts);
            var mirror = new Position();
            play.Until(() => Game.winImage.IsRunning, () =>
            {
                foreach (var answer in Spots.Where(spot => mirror.IsFree(spot) && !Game.Position.IsFree(spot))) mirror.Place(answer, Player.Black);
                var move = mirror.Candidates.Any() ? new Strategy(mirror, 11, new Dice(1)).BestMove() : Position.SpotAt(6, 6);
                mirror.Place(move, Player.White);
                Touch(move);
                play.Wait(1.1f);
            });
            play.Wait(2);
            Assert.True(Spots.All(Game.Position.IsFree));
        }
    }

    [Fact]
    public void A_child_who_never_makes_a_row_loses_and_repeats_the_level()
    {
        play.Tap("开始");
        foreach (var (_, move) in Spots.Index().OrderBy(spot => (spot.Index / 13 + spot.Index % 13 * 2) % 5))
        {
            if (play.Texts.Contains("你输了！")) break;
            if (Game.Position.IsFree(move)) Touch(move);
            play.Wait(1.1f);
        }
        play.Tap("再玩一次");
        Assert.Contains("挑战：1", play.Texts);
        Assert.True(Spots.All(Game.Position.IsFree));
    }

    [Fact]
    public void A_lost_game_weakens_the_computer_until_the_child_has_won_four()
    {
        play.Tap("开始");
        Finish(Player.Black);
        Finish(Player.Black);
        Finish(Player.White);
        play.Tap("再玩一次");
        Assert.Equal((3, 2), (Game.CurrentLevel, Game.Strength));
        for (var win = 0; win < 4; win++) Finish(Player.Black);
        Assert.Equal((7, 7), (Game.CurrentLevel, Game.Strength));

        void Finish(Player winner)
        {
            for (var x = 0; Game.IsPlaying; x++)
            {
                Game.TryPlacePiece(Position.SpotAt(winner == Player.Black ? x : x * 2, 0));
                Game.TryPlacePiece(Position.SpotAt(winner == Player.White ? x : x * 2, 6));
            }
            play.Wait(4);
        }
    }

    [Fact]
    public void A_full_board_without_five_in_a_row_is_a_draw()
    {
        play.Tap("开始");
        var black = Spots.Where((_, i) => (i / 13 + i % 13 * 2) % 4 < 2).ToArray();
        var white = Spots.Except(black).ToArray();
        for (var i = 0; i < Spots.Length; i++) Game.TryPlacePiece(i % 2 == 0 ? black[i / 2] : white[i / 2]);
        play.Wait(1);
        Assert.Contains("平局！", play.Texts);
    }

    [Fact]
    public void The_computer_answers_after_a_second_and_the_same_seed_gives_the_same_game()
    {
        var other = Play.Open(new FiveInARowScene()).Tap("简单").Wait(0.5f);
        foreach (var item in (ReadOnlySpan<Play>)[play, other])
        {
            item.Tap("开始");
            Touch(Position.SpotAt(6, 6), item);
            Touch(Position.SpotAt(6, 5), item); // has no effect while the computer thinks
            item.Wait(0.9f);
            Assert.Single(Taken(item));
            item.Wait(0.1f);
            Assert.Equal(2, Taken(item).Count());
            Touch(Position.SpotAt(6, 6), item); // has no effect, because a stone is already there
            Touch(Position.SpotAt(0, 0), item);
            item.Wait(1);
            Assert.Equal(4, Taken(item).Count());
        }
        Assert.Equal(Taken(play), Taken(other));
    }

    static IEnumerable<int> Taken(Play play) => Spots.Where(spot => !play.Get<GoGameManager>().Position.IsFree(spot));

    void Touch(int spot) => Touch(spot, play);
    static void Touch(int spot, Play play) => play.Tap(OnScreen(spot, play));
    static Vector2 OnScreen(int spot, Play play) => play.World.Pointer.WorldToScreen(new(Position.PositionOf(spot), 0));

    // ---- The opponent ----

    /// <summary>The child's stones are "x", and the computer's are "o".</summary>
    [Theory]
    [InlineData(1, ".xxxx..oooo.", 6, 11)]
    [InlineData(11, ".xxxx..oooo.", 6, 11)]
    [InlineData(6, "oxxxx.......", 5)]
    [InlineData(11, "....xxx.....", 3, 7)]
    public void The_computer_wins_if_it_can_and_otherwise_stops_the_child(int level, string row, params int[] moves)
    {
        var position = new Position();
        for (var x = 0; x < row.Length; x++)
            if (row[x] != '.') position.Place(Position.SpotAt(x, 6), row[x] == 'x' ? Player.Black : Player.White);
        Assert.Contains(new Strategy(position, level, new Dice(1)).BestMove(), moves.Select(x => Position.SpotAt(x, 6)));
    }

    [Theory]
    [InlineData(10)]
    [InlineData(11)]
    public void The_computer_blocks_three_in_a_row_before_it_makes_three(int level)
    {
        var position = new Position();
        foreach (var x in (ReadOnlySpan<int>)[4, 5, 6]) position.Place(Position.SpotAt(x, 6), Player.Black);
        foreach (var x in (ReadOnlySpan<int>)[5, 6]) position.Place(Position.SpotAt(x, 3), Player.White);
        Assert.Contains(new Strategy(position, level, new Dice(1)).BestMove(), new[] { Position.SpotAt(3, 6), Position.SpotAt(7, 6) });
    }

    /// <summary>Plays 200 games at each level against a simulated child who overlooks half of the computer's threats.</summary>
    [Fact]
    public void Each_level_is_slightly_harder_than_the_one_before()
    {
        var wins = Enumerable.Range(1, 11).Select(level => Enumerable.Range(0, 200).Count(game => ChildWins(level, new Dice(game)))).ToArray();
        foreach (var (before, after) in wins.Zip(wins.Skip(1))) Assert.InRange(before - after, -6, 50);
        Assert.InRange(wins[0], 180, 200);
        Assert.InRange(wins[^1], 0, 20);
    }

    static bool ChildWins(int level, Dice dice)
    {
        var position = new Position();
        for (var player = Player.Black; ; player = Position.Other(player))
        {
            var move = player == Player.White ? new Strategy(position, level, dice).BestMove() : ChildsMove(position, dice);
            position.Place(move, player);
            if (position.FiveThrough(move).Any()) return player == Player.Black;
        }
    }

    static int ChildsMove(Position position, Dice dice)
    {
        int[] moves = [.. position.Candidates];
        if (moves.Length == 0) return Position.SpotAt(6, 6);
        var (win, threat) = (Array.Find(moves, spot => position.CompletesFive(spot, Player.Black)), Array.Find(moves, spot => position.CompletesFive(spot, Player.White)));
        return win > 0 ? win : threat > 0 && dice.Chance(0.5f) ? threat : moves.MaxBy(spot => position.Gain(spot, Player.Black) + dice.Range(0, 2000));
    }

    [Theory]
    [InlineData(6)]
    [InlineData(11)]
    public void The_computer_varies_its_answer_to_the_same_move(int level)
    {
        var position = new Position();
        position.Place(Position.SpotAt(6, 6), Player.Black);
        Assert.True(Enumerable.Range(1, 20).Select(seed => new Strategy(position, level, new Dice(seed)).BestMove()).Distinct().Count() > 2);
    }

    /// <summary>The game updates the value of a position with each move. This test compares the value with a full recalculation.</summary>
    [Fact]
    public void The_value_of_a_position_is_correct_after_every_move()
    {
        var (position, dice, stones) = (new Position(), new Dice(1), new Dictionary<(int X, int Y), Player>());
        for (var move = 0; move < 500; move++)
        {
            var (x, y) = (dice.Range(0, 13), dice.Range(0, 13));
            if (stones.Remove((x, y))) position.Remove(Position.SpotAt(x, y));
            else position.Place(Position.SpotAt(x, y), stones[(x, y)] = dice.Chance(0.6f) ? Player.Black : Player.White);
            Assert.Equal((Worth(stones, Player.Black), Worth(stones, Player.White)), (position.Worth(Player.Black), position.Worth(Player.White)));
        }
    }

    static int Worth(Dictionary<(int X, int Y), Player> stones, Player player)
    {
        var worth = 0;
        foreach (var (x, y) in stones.Keys)
            foreach (var (dx, dy) in (ReadOnlySpan<(int, int)>)[(1, 0), (0, 1), (1, 1), (1, -1)])
            {
                if (At(x, y) != player || At(x - dx, y - dy) == player) continue;
                var length = 1;
                while (At(x + dx * length, y + dy * length) == player) length++;
                var freeEnds = (At(x - dx, y - dy) == Player.None ? 1 : 0) + (At(x + dx * length, y + dy * length) == Player.None ? 1 : 0);
                worth += (length, freeEnds) switch
                {
                    ( >= 5, _) => 1_000_000,
                    (_, 0) => 0,
                    (4, 1) => 30_000,
                    (4, 2) => 100_000,
                    (3, 1) => 1500,
                    (3, 2) => 8000,
                    (2, 1) => 200,
                    (2, 2) => 1000,
                    _ => 10,
                };
            }
        return worth;

        Player? At(int x, int y) => x is < 0 or > 12 || y is < 0 or > 12 ? null : stones.GetValueOrDefault((x, y));
    }
}
