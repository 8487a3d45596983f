using Whale.MatchPuzzles.NumberTiles;

namespace Whale.Tests.Games;

/// <summary>Plays like a careful child: compares what each arrow would do to the board, and presses the best one.</summary>
sealed class NumberTilesPlayer(Play play)
{
    TileBoard Board => play.Get<TtGameManager>().board;
    Board<Tile> Grid => Board.grid;

    public void PressBestArrow(SimulatedChild child)
    {
        var areTilesMoving = Board.waiting;
        if (!areTilesMoving) child.Tap(FindBestArrow());
    }

    Button FindBestArrow()
    {
        var game = play.Get<TtGameManager>();
        // If several moves are equally good, the first one is chosen.
        (Button Arrow, Cell Direction)[] moves =
        [
            (game.downButton, Cell.Down),
            (game.leftButton, Cell.Left),
            (game.rightButton, Cell.Right),
            (game.upButton, Cell.Up),
        ];
        return moves.MaxBy(move => RateMove(move.Direction)).Arrow;
    }

    /// <summary>
    /// Rates the board after a move by its free cells, the pairs that can merge next, and the sorted rows and columns. Returns -1 if the
    /// move changes nothing.
    /// </summary>
    int RateMove(Cell direction)
    {
        var numbers = PredictNumbers(direction);
        var hasChanged = numbers.Keys.Any(cell => numbers[cell] != NumberAt(cell));
        if (!hasChanged) return -1;

        var rows = LinesFrom(Cell.Left);
        var columns = LinesFrom(Cell.Down);
        var lines = rows.Concat(columns).Select(NumbersOn).ToArray();
        var freeCells = CountFree(numbers.Values);
        var pairs = lines.Sum(CountPairs);
        var sortedLines = lines.Count(line => line.SequenceEqual(line.OrderDescending()));
        return freeCells + pairs + sortedLines;

        int[] NumbersOn(Cell[] cells) => [.. cells.Select(cell => numbers[cell])];
    }

    /// <summary>Returns the number of each cell after a move in this direction.</summary>
    Dictionary<Cell, int> PredictNumbers(Cell direction)
    {
        var numbers = new Dictionary<Cell, int>();
        foreach (var line in LinesFrom(side: direction))
        {
            var mergedLine = Merge(line.Select(NumberAt));
            foreach (var (cell, number) in line.Zip(mergedLine)) numbers[cell] = number;
        }
        return numbers;
    }

    /// <summary>Returns the rows or columns, each beginning on this side of the board.</summary>
    IEnumerable<Cell[]> LinesFrom(Cell side)
    {
        var areColumns = side == Cell.Up || side == Cell.Down;
        var lines = Grid.CellsFrom(side).GroupBy(cell => areColumns ? cell.X : cell.Y);
        return lines.Select(line => line.ToArray());
    }

    /// <summary>Returns the number on a cell, or 0 if the cell is free.</summary>
    int NumberAt(Cell cell) => Grid.PieceAt(cell)?.state.number ?? 0;

    /// <summary>Moves the numbers of a row or column to its beginning, and merges equal neighbours.</summary>
    List<int> Merge(IEnumerable<int> line)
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
        while (mergedLine.Count < Grid.Columns) mergedLine.Add(0);
        return mergedLine;
    }

    static int CountFree(IEnumerable<int> numbers) => numbers.Count(number => number == 0);

    /// <summary>Returns the number of pairs that can merge in a row or column. Each of them would free a cell.</summary>
    int CountPairs(int[] line) => CountFree(Merge(line)) - CountFree(line);
}
