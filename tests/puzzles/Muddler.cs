namespace Whale.Tests.Puzzles;

/// <summary>
/// A child who doesn't calculate: it does what lies near, and when nothing is left to do it takes something back. If that doesn't
/// help, it takes back twice as much, and in the end begins anew. How often that happens tells how hard a level is.
/// </summary>
static class Muddler
{
    const int Children = 100, MostTries = 300;

    /// <summary>The tries that some children need on average: 1 if nobody is ever stuck.</summary>
    /// <param name="moves">What can be done, and how much each of it tempts. A state of the game compares by what it holds.</param>
    public static double Tries<T>(T start, Func<T, IEnumerable<(T Next, float Appeal)>> moves, Predicate<T> isWon) =>
        Enumerable.Range(1, Children).Average(child => Play(start, moves, isWon, new(child)));

    static int Play<T>(T start, Func<T, IEnumerable<(T Next, float Appeal)>> moves, Predicate<T> isWon, Dice dice)
    {
        var (way, back, tries) = (new List<T> { start }, 1, 1);
        while (!isWon(way[^1]) && tries < MostTries)
        {
            var open = moves(way[^1]).Where(move => !way.Contains(move.Next)).ToArray();
            if (open.Length > 0)
            {
                way.Add(Pick(open, dice));
                continue;
            }
            tries++;
            way.RemoveRange(Math.Max(1, way.Count - back), Math.Min(back, way.Count - 1));
            back = way.Count == 1 ? 1 : back * 2;
        }
        return tries;
    }

    static T Pick<T>((T Next, float Appeal)[] open, Dice dice)
    {
        var rest = dice.Range(0, open.Sum(move => move.Appeal));
        foreach (var (next, appeal) in open)
            if ((rest -= appeal) <= 0) return next;
        return open[^1].Next;
    }
}
