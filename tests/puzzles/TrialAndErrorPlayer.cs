namespace Whale.Tests.Puzzles;

/// <summary>Measures how hard a level is for a child who doesn't plan ahead.</summary>
static class TrialAndErrorPlayer
{
    /// <summary>Number of simulated children who play each level.</summary>
    const int Children = 100;

    /// <summary>A simulated child gives up after this many tries.</summary>
    const int MaxTries = 300;

    /// <summary>Returns the average number of tries to win a level, for each <see cref="PlayStyle"/>.</summary>
    /// <param name="play">Plays the level until one child wins it or gives up, and returns the number of tries.</param>
    public static double[] Tries(Func<PlayStyle, Dice, double> play)
    {
        return [.. Enum.GetValues<PlayStyle>().Select(AverageTries)];

        double AverageTries(PlayStyle style) => Enumerable.Range(1, Children).Average(seed =>
        {
            var tries = play(style, new Dice(seed));
            // In some games, several moves count as one try. The result of a quick win can then be a fraction below 1.
            return Math.Max(1, tries);
        });
    }

    /// <summary>Returns the average number of tries to win a level, for each <see cref="PlayStyle"/>.</summary>
    /// <param name="moves">
    /// Returns the states to which the possible moves lead. States need value equality, so that the simulated child recognises dead ends.
    /// </param>
    /// <param name="triesOfCuriousChild">
    /// Returns the number of tries of a <see cref="PlayStyle.Curious"/> child. Pass this for a game in which a stuck child can replace some
    /// pieces, and needn't start over. By default, this child chooses from <paramref name="moves"/> too.
    /// </param>
    public static double[] Tries<T>(
        T start,
        Func<T, IEnumerable<(T Next, float Appeal)>> moves,
        Predicate<T> isWon,
        Func<Dice, double>? triesOfCuriousChild = null)
    {
        return Tries((style, dice) =>
        {
            if (style == PlayStyle.Curious && triesOfCuriousChild != null) return triesOfCuriousChild(dice);
            return Play(start, moves, isWon, style, dice);
        });
    }

    /// <summary>Plays a level by trial and error, and returns the number of tries.</summary>
    static int Play<T>(T start, Func<T, IEnumerable<(T Next, float Appeal)>> moves, Predicate<T> isWon, PlayStyle style, Dice dice)
    {
        var isCurious = style == PlayStyle.Curious;
        var path = new List<T> { start };
        var deadEnds = new HashSet<T>(); // A curious child remembers these.
        var movesToUndo = 1; // A hasty child undoes moves instead.
        var tries = 1;
        while (!isWon(path[^1]) && tries < MaxTries)
        {
            var newMoves = moves(path[^1]).Where(move => IsNew(move.Next)).ToArray();
            if (newMoves.Length > 0)
            {
                path.Add(PickMove(newMoves, isCurious, dice));
                continue;
            }

            tries++;
            if (isCurious)
            {
                deadEnds.Add(path[^1]);
                // If even the first state is a dead end, the child tries everything again.
                if (path.Count == 1) deadEnds.Clear();
                path = [start];
            }
            else
            {
                // A hasty child who stays stuck undoes more and more moves.
                var undoneMoves = Math.Min(movesToUndo, path.Count - 1);
                path.RemoveRange(path.Count - undoneMoves, undoneMoves);
                var isBackAtStart = path.Count == 1;
                movesToUndo = isBackAtStart ? 1 : movesToUndo * 2;
            }
        }
        return tries;

        bool IsNew(T state) => !path.Contains(state) && !deadEnds.Contains(state);
    }

    /// <summary>
    /// Picks a random move. The more it appeals to the child, the more likely it is. The appeal matters less to a curious child.
    /// </summary>
    static T PickMove<T>((T Next, float Appeal)[] moves, bool isCurious, Dice dice)
    {
        var appeals = Array.ConvertAll(moves, move => isCurious ? MathF.Sqrt(move.Appeal) : move.Appeal);
        // Imagine the moves side by side on a line, each as wide as its appeal. The child picks the one at a random position.
        var distanceToPosition = dice.Range(0, appeals.Sum());
        for (var i = 0; i < moves.Length - 1; i++)
        {
            distanceToPosition -= appeals[i];
            if (distanceToPosition <= 0) return moves[i].Next;
        }
        return moves[^1].Next;
    }
}
