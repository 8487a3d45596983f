namespace Whale.Tests.Puzzles;

/// <summary>
/// Simulates a child who doesn't plan ahead. The child makes tempting moves until no move is left. Then they take back one move, the next
/// time two, then four, and finally start over. The number of tries measures how hard a level is.
/// </summary>
static class TrialAndErrorPlayer
{
    const int Children = 100, MaxTries = 300;

    /// <summary>Returns the average number of tries for each style of play.</summary>
    public static double[] Tries(Func<PlayStyle, Dice, double> play) =>
        [.. Enum.GetValues<PlayStyle>().Select(style => Enumerable.Range(1, Children).Average(child => Math.Max(1, play(style, new(child)))))];

    /// <summary>Returns the average number of tries for each style of play. The average is 1 if no child ever gets stuck.</summary>
    /// <param name="moves">
    /// Returns the possible moves, and how much each appeals to a child. The type of the states needs value equality.
    /// </param>
    /// <param name="tinker">
    /// Returns the number of tries of a curious child. Only for games in which the child can change any earlier move.
    /// </param>
    public static double[] Tries<T>(T start, Func<T, IEnumerable<(T Next, float Appeal)>> moves, Predicate<T> isWon, Func<Dice, double>? tinker = null) =>
        Tries((style, dice) => style == PlayStyle.Curious && tinker != null ? tinker(dice) : Play(start, moves, isWon, style == PlayStyle.Curious, dice));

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
