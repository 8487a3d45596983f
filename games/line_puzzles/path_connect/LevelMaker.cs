namespace Whale.LinePuzzles.PathConnect;

/// <summary>Leads one way through all cells and cuts it up, so that each level can be solved. The same seed gives the same level.</summary>
public static class LevelMaker
{
    const int Shortest = 3, Cuts = 16;

    public static Level Make(int size, int cables, int seed)
    {
        var dice = new Dice(seed);
        var way = (from y in Enumerable.Range(0, size) from x in Enumerable.Range(0, size) select new Cell(y % 2 == 0 ? x : size - 1 - x, y)).ToList();
        Wind(way, size * size * 8, dice);
        // A cable that goes a long way round to a lamp close by is hard to find.
        var pieces = Enumerable.Range(0, Cuts).Select(_ => Cut(way, cables, dice)).MaxBy(pieces => pieces.Sum(piece => Math.Abs(piece[0].X - piece[^1].X) + Math.Abs(piece[0].Y - piece[^1].Y)))!;
        return new(size, [.. pieces.Select((piece, color) => new PathData(piece, color))]);
    }

    static List<Cell>[] Cut(List<Cell> way, int cables, Dice dice)
    {
        while (true)
        {
            var cuts = Enumerable.Range(0, cables - 1).Select(_ => dice.Range(Shortest, way.Count - Shortest + 1)).Append(0).Append(way.Count).Order().ToArray();
            var pieces = cuts.Zip(cuts.Skip(1), (from, to) => way[from..to]).ToArray();
            if (pieces.All(piece => piece.Count >= Shortest && !piece[0].IsBeside(piece[^1]))) return pieces;
            Wind(way, 1, dice);
        }
    }

    /// <summary>
    /// Joins an end of the way to any cell beside it, and turns round what was the way on from there: it still meets each cell once,
    /// and after many such changes it winds anywhere.
    /// </summary>
    static void Wind(List<Cell> way, int times, Dice dice)
    {
        for (var time = 0; time < times; time++)
        {
            if (dice.Chance(0.5f)) way.Reverse();
            var end = way[^1];
            var joined = dice.Pick(way.FindAll(cell => cell.IsBeside(end) && cell != way[^2]));
            var from = way.IndexOf(joined) + 1;
            way.Reverse(from, way.Count - from);
        }
    }
}
