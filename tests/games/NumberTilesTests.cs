using Whale.MatchPuzzles.NumberTiles;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class NumberTilesTests
{
    readonly Play play = Play.Open(new NumberTilesScene()).Tap("开始").Wait(0.5f);

    TtGameManager Game => play.Get<TtGameManager>();
    Board<Tile> Grid => Game.board.grid;

    internal GameTrial GameTrial => new(play, child => child.Tap(Game.board.waiting ? null : FindMove()), () => play.World.Settings.GetInt("hiscore")) { IsOver = () => !Game.IsPlaying, Seconds = 1200 };

    int NumberAt(Cell cell) => Grid.PieceAt(cell)?.state.number ?? 0;

    /// <summary>Puts rows of numbers on the board, beginning with the top row.</summary>
    void Lay(params int[][] rows)
    {
        Game.board.ClearBoard();
        for (var y = 0; y < rows.Length; y++)
            for (var x = 0; x < rows[y].Length; x++)
            {
                if (rows[y][x] == 0) continue;
                var tile = Game.board.tilePrefab.Instantiate(Grid.Node).Get<Tile>()!;
                tile.SetState(Game.board.tileStates.First(state => state.number == rows[y][x]));
                Grid.Put(tile, new(x, Grid.Rows - 1 - y));
            }
    }

    [Theory]
    [InlineData(new[] { 2, 2, 2, 0 }, new[] { 4, 2 }, 4)]
    [InlineData(new[] { 2, 2, 4, 4 }, new[] { 4, 8 }, 12)]
    [InlineData(new[] { 4, 4, 8, 0 }, new[] { 8, 8 }, 8)]
    [InlineData(new[] { 4096, 0, 0, 4096 }, new[] { 4096 }, 4096)]
    public void Two_equal_tiles_merge_once_per_move(int[] row, int[] result, int score)
    {
        Lay(row);
        play.Tap(Key.Left).Wait(0.05f);
        Assert.Equal(result, Enumerable.Range(0, 4).Select(x => NumberAt(new(x, 3))).TakeWhile(number => number > 0));
        Assert.Equal((score, score), (Game.score, play.World.Settings.GetInt("hiscore")));
        play.Wait(0.5f);
        Assert.Equal(result.Length + 1, Grid.Pieces.Count());
    }

    [Fact]
    public void A_swipe_moves_the_tiles_and_each_move_adds_a_new_one()
    {
        Lay([2, 4, 2, 4]);
        play.Tap(Game.upButton).Wait(0.5f);
        Assert.Equal(4, Grid.Pieces.Count());
        var center = play.World.Pointer.ScreenPositionOf(Grid.Node);
        play.Down(center).MoveTo(center + new Vector2(10, -100)).MoveTo(center + new Vector2(200, -100)).Up().Wait(0.5f);
        Assert.Equal([2, 4, 2, 4], Enumerable.Range(0, 4).Select(x => NumberAt(new(x, 0))));
        Assert.Equal(5, Grid.Pieces.Count());
    }

    [Fact]
    public void Blind_arrow_presses_score_a_third_at_most() => Assert.True(BlindPlayerList.IsBeaten("Left and Down five times, then all arrows", "NumberTiles"));

    [Fact]
    public void A_full_board_ends_the_game_and_the_next_one_starts_afresh()
    {
        var blind = new SimulatedChild(play, delay: 0);
        Button[] buttons = [Game.upButton, Game.downButton, Game.leftButton, Game.rightButton];
        Assert.InRange(blind.Play(600, () => blind.Tap(play.World.Random.Pick(buttons)), until: () => !Game.IsPlaying), 10, 590);
        Assert.Equal(16, Grid.Pieces.Count());
        play.Wait(2).Tap("再玩一次").Wait(0.5f);
        Assert.Equal((0, 2), (Game.score, Grid.Pieces.Count()));
    }

    /// <summary>Tries each move on a copy of the numbers, and returns the button for the one that leaves the best board.</summary>
    Button FindMove()
    {
        (Button Button, Cell Direction)[] moves = [(Game.downButton, Cell.Down), (Game.leftButton, Cell.Left), (Game.rightButton, Cell.Right), (Game.upButton, Cell.Up)];
        return moves.MaxBy(move => WorthOf(move.Direction)).Button;
    }

    /// <summary>
    /// Rates the board after a move by its free cells, the pairs that can merge next, and the sorted rows and columns. Returns -1 if the
    /// move changes nothing.
    /// </summary>
    int WorthOf(Cell direction)
    {
        var numbers = LinesTo(direction).SelectMany(line => line.Zip(Push(line.Select(NumberAt)))).ToDictionary(item => item.First, item => item.Second);
        if (numbers.All(item => item.Value == NumberAt(item.Key))) return -1;
        var lines = LinesTo(Cell.Left).Concat(LinesTo(Cell.Down)).Select(line => line.Select(cell => numbers[cell]).ToArray()).ToArray();
        return CountFree(numbers.Values)
            + lines.Sum(line => CountFree(Push(line)) - CountFree(line))
            + lines.Count(line => line.SequenceEqual(line.OrderDescending()));
    }

    static int CountFree(IEnumerable<int> numbers) => numbers.Count(number => number == 0);

    /// <summary>Returns the rows or columns, each beginning on the side to which the tiles move.</summary>
    IEnumerable<Cell[]> LinesTo(Cell direction) => Grid.CellsFrom(direction).GroupBy(cell => direction.X == 0 ? cell.X : cell.Y).Select(line => line.ToArray());

    static List<int> Push(IEnumerable<int> line)
    {
        var pushed = new List<int>();
        var canMerge = false;
        foreach (var number in line.Where(number => number > 0))
        {
            canMerge = canMerge && pushed[^1] == number;
            if (canMerge) pushed[^1] += number;
            else pushed.Add(number);
            canMerge = !canMerge;
        }
        while (pushed.Count < 4) pushed.Add(0);
        return pushed;
    }
}
