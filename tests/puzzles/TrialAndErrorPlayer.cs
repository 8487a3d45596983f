namespace Whale.Tests.Puzzles;

/// <summary>Measures how hard a level is for a child who doesn't plan ahead.</summary>
static class TrialAndErrorPlayer
{
    const int Children = 100, MaxTries = 300;

    /// <summary>Returns the average number of tries to win a level, for each <see cref="PlayStyle"/>.</summary>
    public static double[] Tries(Func<PlayStyle, Dice, double> play) =>
        [.. Enum.GetValues<PlayStyle>().Select(style => Enumerable.Range(1, Children).Average(child => Math.Max(1, play(style, new(child)))))];

    /// <summary>Returns the average number of tries to win a level, for each <see cref="PlayStyle"/>.</summary>
    /// <param name="moves">
    /// Returns the states to which the possible moves lead. States need value equality, so that the simulated child recognises dead ends.
    /// </param>
    /// <param name="curiousTries">
    /// Returns the number of tries of a <see cref="PlayStyle.Curious"/> child. If null, this child chooses from <paramref name="moves"/>.
    /// </param>
    public static double[] Tries<T>(T start, Func<T, IEnumerable<(T Next, float Appeal)>> moves, Predicate<T> isWon, Func<Dice, double>? curiousTries = null) =>
        Tries((style, dice) => style == PlayStyle.Curious && curiousTries != null ? curiousTries(dice) : Play(start, moves, isWon, style == PlayStyle.Curious, dice));

    static int Play<T>(T start, Func<T, IEnumerable<(T Next, float Appeal)>> moves, Predicate<T> isWon, bool isCurious, Dice dice)
    {
        var (path, hopeless, back, tries) = (new List<T> { start }, new HashSet<T>(), 1, 1);
        while (!isWon(path[^1]) && tries < MaxTries)
        {
            var open = moves(path[^1]).Where(move => !path.Contains(move.Next) && !hopeless.Contains(move.Next)).ToArray();
            if (open.Length > 0)
            {
                path.Add(Pick(open, isCurious, dice));
                continue;
            }
            tries++;
            if (isCurious)
            {
                hopeless.Add(path[^1]);
                back = path.Count;
            }
            if (path.Count == 1) hopeless.Clear();
            path.RemoveRange(Math.Max(1, path.Count - back), Math.Min(back, path.Count - 1));
            back = path.Count == 1 ? 1 : back * 2;
        }
        return tries;
    }

    static T Pick<T>((T Next, float Appeal)[] open, bool isCurious, Dice dice)
    {
        var appeals = Array.ConvertAll(open, move => isCurious ? MathF.Sqrt(move.Appeal) : move.Appeal);
        var (rest, index) = (dice.Range(0, appeals.Sum()), 0);
        while (index < open.Length - 1 && (rest -= appeals[index]) > 0) index++;
        return open[index].Next;
    }
}
