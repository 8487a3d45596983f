using Whale.MatchPuzzles.NumberTiles;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class NumberTilesTests
{
    const int TopRow = 3;

    readonly Play play = Play.Open(new NumberTilesScene()).Tap("开始").Wait(0.5f);

    TtGameManager Game => play.Get<TtGameManager>();
    Board<Tile> Grid => Game.board.grid;
    int BestScore => play.World.Settings.GetInt("hiscore");

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() =>
        new(play, Act: PressArrow, Score: () => BestScore) { IsOver = () => !Game.IsPlaying, Seconds = 1200 };

    void PressArrow(SimulatedChild child)
    {
        if (!Game.board.waiting) child.Tap(FindMove());
    }

    int NumberAt(Cell cell) => Grid.PieceAt(cell)?.state.number ?? 0;
    IEnumerable<int> NumbersInRow(int y) => Enumerable.Range(0, Grid.Columns).Select(x => NumberAt(new(x, y)));

    [Theory]
    [InlineData(new[] { 2, 2, 2, 0 }, new[] { 4, 2 }, 4)]
    [InlineData(new[] { 2, 2, 4, 4 }, new[] { 4, 8 }, 12)]
    [InlineData(new[] { 4, 4, 8, 0 }, new[] { 8, 8 }, 8)]
    [InlineData(new[] { 4096, 0, 0, 4096 }, new[] { 4096 }, 4096)] // No number is higher than 4096, so the sum isn't 8192.
    public void Two_equal_tiles_merge_once_per_move(int[] row, int[] mergedRow, int score)
    {
        PutInTopRow(row);
        play.Tap(Key.Left).Wait(0.05f);
        Assert.Equal(mergedRow, NumbersInRow(TopRow).TakeWhile(number => number > 0));
        Assert.Equal(score, Game.score);
        Assert.Equal(score, BestScore);

        play.Wait(0.5f);
        Assert.Equal(mergedRow.Length + 1, Grid.Pieces.Count()); // One tile is new.
    }

    [Fact]
    public void A_swipe_moves_the_tiles_and_each_move_adds_a_new_one()
    {
        PutInTopRow([2, 4, 2, 4]);
        play.Tap(Game.upButton).Wait(0.5f);
        Assert.Equal(4, Grid.Pieces.Count()); // No tile could move up.

        // The finger first moves down and then to the right. Only the first direction counts.
        var center = play.World.Pointer.ScreenPositionOf(Grid.Node);
        play.Down(center).MoveTo(center + new Vector2(10, -100)).MoveTo(center + new Vector2(200, -100)).Up().Wait(0.5f);
        Assert.Equal([2, 4, 2, 4], NumbersInRow(0));
        Assert.Equal(5, Grid.Pieces.Count());
    }

    [Fact]
    public void A_child_scores_far_more_than_a_player_who_presses_arrows_blindly() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "NumberTiles", againstBlindPlayer: "Left and Down five times, then all arrows");

    [Fact]
    public void A_full_board_ends_the_game_and_the_next_one_starts_afresh()
    {
        var blindPlayer = new SimulatedChild(play, delay: 0);
        Button[] buttons = [Game.upButton, Game.downButton, Game.leftButton, Game.rightButton];
        var playingSeconds = blindPlayer.Play(600, () => blindPlayer.Tap(play.World.Random.Pick(buttons)), until: () => !Game.IsPlaying);
        Assert.InRange(playingSeconds, 10, 590);
        Assert.Equal(16, Grid.Pieces.Count());

        play.Wait(2).Tap("再玩一次").Wait(0.5f);
        Assert.Equal(0, Game.score);
        Assert.Equal(2, Grid.Pieces.Count());
    }

    /// <summary>Clears the board and puts these numbers in its top row. A cell with 0 remains free.</summary>
    void PutInTopRow(int[] numbers)
    {
        Game.board.ClearBoard();
        for (var x = 0; x < numbers.Length; x++)
        {
            if (numbers[x] == 0) continue;
            var tile = Game.board.tilePrefab.Instantiate(Grid.Node).Get<Tile>()!;
            tile.SetState(Game.board.tileStates.First(state => state.number == numbers[x]));
            Grid.Put(tile, new(x, TopRow));
        }
    }

    // ---- The moves of a careful child ----

    /// <summary>Tries each move on a copy of the numbers, and returns the button for the one that leaves the best board.</summary>
    Button FindMove()
    {
        (Button Button, Cell Direction)[] moves =
        [
            (Game.downButton, Cell.Down),
            (Game.leftButton, Cell.Left),
            (Game.rightButton, Cell.Right),
            (Game.upButton, Cell.Up),
        ];
        return moves.MaxBy(move => WorthOf(move.Direction)).Button;
    }

    /// <summary>
    /// Rates the board after a move by its free cells, the pairs that can merge next, and the sorted rows and columns. Returns -1 if the
    /// move changes nothing.
    /// </summary>
    int WorthOf(Cell direction)
    {
        var numbers = NumbersAfterMove(direction);
        var hasChanged = numbers.Any(item => item.Value != NumberAt(item.Key));
        if (!hasChanged) return -1;

        var rowsAndColumns = LinesFrom(Cell.Left).Concat(LinesFrom(Cell.Down));
        var lines = rowsAndColumns.Select(line => line.Select(cell => numbers[cell]).ToArray()).ToArray();
        var freeCells = CountFree(numbers.Values);
        // Each pair that merges frees a cell.
        var pairs = lines.Sum(line => CountFree(Merge(line)) - CountFree(line));
        var sortedLines = lines.Count(line => line.SequenceEqual(line.OrderDescending()));
        return freeCells + pairs + sortedLines;
    }

    static int CountFree(IEnumerable<int> numbers) => numbers.Count(number => number == 0);

    /// <summary>Returns the number of each cell after a move in this direction.</summary>
    Dictionary<Cell, int> NumbersAfterMove(Cell direction)
    {
        var numbers = new Dictionary<Cell, int>();
        // The tiles move to the beginning of each line.
        foreach (var line in LinesFrom(side: direction))
        {
            var mergedLine = Merge(line.Select(NumberAt));
            for (var i = 0; i < line.Length; i++) numbers[line[i]] = mergedLine[i];
        }
        return numbers;
    }

    /// <summary>Returns the rows or columns, each beginning on this side of the board.</summary>
    IEnumerable<Cell[]> LinesFrom(Cell side)
    {
        var isVertical = side.X == 0;
        return Grid.CellsFrom(side).GroupBy(cell => isVertical ? cell.X : cell.Y).Select(line => line.ToArray());
    }

    /// <summary>Moves the numbers of a row or column to its beginning, and merges equal ones.</summary>
    static List<int> Merge(IEnumerable<int> line)
    {
        var mergedLine = new List<int>();
        var canLastMerge = false;
        foreach (var number in line.Where(number => number > 0))
        {
            if (canLastMerge && mergedLine[^1] == number)
            {
                mergedLine[^1] += number;
                canLastMerge = false; // A number merges only once per move.
            }
            else
            {
                mergedLine.Add(number);
                canLastMerge = true;
            }
        }
        while (mergedLine.Count < 4) mergedLine.Add(0);
        return mergedLine;
    }
}
