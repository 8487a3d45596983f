namespace Whale.MatchPuzzles.FruitBoss;

/// <summary>Which fruit lies in which cell, row 0 at the bottom, and which of them form lines.</summary>
public sealed class Board
{
    public const int Size = 8;

    const int Line = 3;

    static readonly (int Up, int Right)[] Ways = [(0, 1), (1, 0)];

    readonly FrFruit?[,] cells = new FrFruit?[Size, Size];

    public IEnumerable<FrFruit> Fruits => cells.OfType<FrFruit>();

    /// <summary>The fruit in a cell. Nothing lies beyond the edge.</summary>
    public FrFruit? At(int row, int column) => row is >= 0 and < Size && column is >= 0 and < Size ? cells[row, column] : null;

    public void Put(FrFruit fruit, int row, int column)
    {
        cells[row, column] = fruit;
        fruit.SetGridPosition(row, column);
    }

    public void Remove(FrFruit fruit) => cells[fruit.row, fruit.column] = null;
    public void Clear() => Array.Clear(cells);

    public void Swap(FrFruit one, FrFruit other)
    {
        var (row, column) = (one.row, one.column);
        Put(one, other.row, other.column);
        Put(other, row, column);
    }

    /// <summary>All fruits in lines of three or more of a kind.</summary>
    public List<FrFruit> FindLines() => [.. Fruits.Where(IsInLine)];

    /// <summary>Whether a fruit of this kind would be part of a line in this cell.</summary>
    public bool WouldCauseMatch(int row, int column, FrFruitType type) =>
        Ways.Any(way => 1 + Count(row, column, way.Up, way.Right, type) + Count(row, column, -way.Up, -way.Right, type) >= Line);

    /// <summary>The kind that lies around this cell most often, if anything does.</summary>
    public FrFruitType? MostCommonAround(int row, int column)
    {
        var neighbours = from up in Enumerable.Range(-1, 3)
                         from right in Enumerable.Range(-1, 3)
                         where (up, right) != (0, 0)
                         select At(row + up, column + right);
        return neighbours.OfType<FrFruit>().GroupBy(fruit => fruit.fruitType).MaxBy(kind => kind.Count())?.Key;
    }

    /// <summary>Two neighbours that would form a line if they changed places.</summary>
    public (FrFruit One, FrFruit Other)? FindSwap()
    {
        foreach (var fruit in Fruits)
            foreach (var (up, right) in Ways)
            {
                if (At(fruit.row + up, fruit.column + right) is not { } neighbour) continue;
                Swap(fruit, neighbour);
                var isGood = IsInLine(fruit) || IsInLine(neighbour);
                Swap(fruit, neighbour);
                if (isGood) return (fruit, neighbour);
            }
        return null;
    }

    bool IsInLine(FrFruit fruit) => WouldCauseMatch(fruit.row, fruit.column, fruit.fruitType);

    /// <summary>How many fruits of a kind follow one another from a cell on, without the cell itself.</summary>
    int Count(int row, int column, int up, int right, FrFruitType type)
    {
        var count = 0;
        while (At(row += up, column += right) is { } fruit && fruit.fruitType == type) count++;
        return count;
    }
}
