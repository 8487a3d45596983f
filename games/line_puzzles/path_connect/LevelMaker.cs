namespace Whale.LinePuzzles.PathConnect;

/// <summary>
/// Generates levels that can be solved. A path that covers all cells is split into cables. The same seed always gives the same level.
/// </summary>
public static class LevelMaker
{
    const int Shortest = 3, Cuts = 16;

    public static Level Make(int size, int cables, int seed)
    {
        var dice = new Dice(seed);
        var path = (from y in Enumerable.Range(0, size) from x in Enumerable.Range(0, size) select new Cell(y % 2 == 0 ? x : size - 1 - x, y)).ToList();
        Randomise(path, size * size * 8, dice);
        // Choose cables whose two lamps are far apart, because a long detour between close lamps would make the level too hard.
        var pieces = Enumerable.Range(0, Cuts).Select(_ => Cut(path, cables, dice)).MaxBy(pieces => pieces.Sum(piece => Math.Abs(piece[0].X - piece[^1].X) + Math.Abs(piece[0].Y - piece[^1].Y)))!;
        return new(size, [.. pieces.Select((piece, color) => new PathData(piece, color))]);
    }

    static List<Cell>[] Cut(List<Cell> path, int cables, Dice dice)
    {
        while (true)
        {
            var cuts = Enumerable.Range(0, cables - 1).Select(_ => dice.Range(Shortest, path.Count - Shortest + 1)).Append(0).Append(path.Count).Order().ToArray();
            var pieces = cuts.Zip(cuts.Skip(1), (from, to) => path[from..to]).ToArray();
            if (pieces.All(piece => piece.Count >= Shortest && !piece[0].IsBeside(piece[^1]))) return pieces;
            Randomise(path, 1, dice);
        }
    }

    /// <summary>Randomises a path through all cells with the backbite algorithm. The path still visits each cell once.</summary>
    static void Randomise(List<Cell> path, int times, Dice dice)
    {
        for (var time = 0; time < times; time++)
        {
            if (dice.Chance(0.5f)) path.Reverse();
            var end = path[^1];
            var joined = dice.Pick(path.FindAll(cell => cell.IsBeside(end) && cell != path[^2]));
            var from = path.IndexOf(joined) + 1;
            path.Reverse(from, path.Count - from);
        }
    }
}
