namespace Whale.Tests.BlindPlayers;

/// <summary>Compares how much a simulated child and players who never look at the screen gain in each game, and prints a list.</summary>
static class BlindPlayerList
{
    /// <summary>Minimum ratio between the score of a simulated child and the score of a player who never looks at the screen.</summary>
    public const float MinRatio = 1.5f;

    /// <summary>The table shows higher ratios as this one. They only mean that the blind player has gained almost nothing.</summary>
    const float MaxShownRatio = 99;

    /// <summary>A blind player who gains less counts as if they gained this much, so that the ratio never divides by 0.</summary>
    const float MinGain = 0.01f;

    const int Trials = 5;

    /// <summary>The result is clear if the players' scores differ by this factor after a few trials.</summary>
    const float ClearRatio = 2.5f;

    /// <summary>Number of trials if the first few show no clear difference between the players.</summary>
    const int ManyTrials = 40;

    /// <summary>Number of trials for a slow simulated child. Many are needed, because the duration of the rounds varies a lot.</summary>
    const int SlowTrials = 20;

    /// <summary>Number of players who reach the final, after every player has played once.</summary>
    const int Finalists = 6;

    /// <summary>Result of a trial, or the means of several.</summary>
    /// <param name="Gain">What the player has gained in the trial, such as points, levels or seconds.</param>
    readonly record struct Result(float Gain, float FirstRoundSeconds);

    /// <summary>
    /// Prints how well simulated players do in each game, or only in the named games. Returns 1 if a player who never looks at the screen
    /// does too well. <c>docs/blind-players.md</c> explains the columns.
    /// </summary>
    public static int Print(string[] names)
    {
        Console.WriteLine($"{"",-20}{"good",9}{"child",9}{"slow",9}{"round",9}{"blind",9}{"times",8}  the best blind player");
        var isChildFarBetter = true;
        foreach (var game in names is [] ? GameTrial.Games : names)
        {
            try
            {
                var passes = PrintGame(game);
                if (!passes) isChildFarBetter = false;
            }
            catch (AggregateException error) // The trials run in parallel, so their errors are wrapped.
            {
                Console.WriteLine($"{game,-20} {error.GetBaseException().Message}");
                isChildFarBetter = false;
            }
        }
        return isChildFarBetter ? 0 : 1;
    }

    /// <summary>Prints a line for a game. Returns whether the child scores far more than the best blind player.</summary>
    static bool PrintGame(string game)
    {
        var good = MeasureChild(game, (play, seed) => new(play, seed, SimulatedChild.GoodDelay));
        var child = MeasureChild(game, CreateChild);
        var slow = MeasureChild(game, SimulatedChild.Slow, SlowTrials);
        var finalists = FindFinalists(game);
        var (blindPlayer, blindGain) = FindBest(finalists, game, Trials);
        // The mean of a few trials varies by a fifth. So if the result is close, chance would decide it.
        var isClose = child.Gain < blindGain * ClearRatio;
        if (isClose)
        {
            child = MeasureChild(game, CreateChild, ManyTrials);
            (blindPlayer, blindGain) = FindBest(finalists, game, ManyTrials);
        }

        var ratio = child.Gain / MathF.Max(blindGain, MinGain);
        var isChildFarBetter = ratio >= MinRatio;
        var advice = isChildFarBetter ? "" : $". The child should gain {MinRatio} times as much: see docs/blind-players.md";

        // The columns have the same widths as in the header.
        var gainsOfChildren = FormattableString.Invariant($"{good.Gain,9:0.#}{child.Gain,9:0.#}{slow.Gain,9:0.#}");
        var roundAndBlindGain = FormattableString.Invariant($"{slow.FirstRoundSeconds,7:0} s{blindGain,9:0.#}");
        var shownRatio = FormattableString.Invariant($"{MathF.Min(ratio, MaxShownRatio),8:0.0}");
        Console.WriteLine($"{game,-20}{gainsOfChildren}{roundAndBlindGain}{shownRatio}  {blindPlayer}{advice}");
        return isChildFarBetter;
    }

    /// <summary>
    /// Lets a simulated child and a player who never looks at the screen play a game several times. Fails unless the child scores far more.
    /// </summary>
    /// <param name="againstBlindPlayer">The <see cref="BlindPlayer.Name"/> of one of <see cref="BlindPlayer.All"/>.</param>
    public static void PlayAndAssertChildWins(string game, string againstBlindPlayer)
    {
        // The many trials take long, so they run only if the result of the first few is close.
        var childWins = IsChildBetterBy(ClearRatio, Trials) || IsChildBetterBy(MinRatio, ManyTrials);
        Assert.True(childWins, $"The child doesn't score {MinRatio} times as much as the blind player \"{againstBlindPlayer}\".");

        bool IsChildBetterBy(float ratio, int trials)
        {
            var childGain = MeasureChild(game, CreateChild, trials).Gain;
            var blindGain = MeasureBlindPlayer(againstBlindPlayer, game, trials);
            return childGain >= blindGain * ratio;
        }
    }

    /// <summary>Returns the names of the players who gain the most in a single trial.</summary>
    static string[] FindFinalists(string game)
    {
        var trial = Open(game);
        var players = BlindPlayer.All(trial.Play.World);

        // If the only task is to reach moving objects, a player who knows where they are plays the game as intended.
        if (trial.ExcludesPlayersWhoKnowObjects) players = Array.FindAll(players, player => !player.KnowsObjects);

        // AsOrdered and OrderByDescending keep the order of players with equal gains, so every run has the same finalists.
        var names = players.Select(player => player.Name).ToArray();
        var gains = names.AsParallel().AsOrdered().Select(name => MeasureBlindPlayer(name, game, trials: 1)).ToArray();
        var results = names.Zip(gains, (name, gain) => (Name: name, Gain: gain));
        var finalists = results.OrderByDescending(result => result.Gain).Take(Finalists);
        return [.. finalists.Select(result => result.Name)];
    }

    static (string Name, float Gain) FindBest(string[] players, string game, int trials)
    {
        var results = players.Select(player => (Name: player, Gain: MeasureBlindPlayer(player, game, trials)));
        return results.MaxBy(result => result.Gain);
    }

    static SimulatedChild CreateChild(Play play, int seed) => new(play, seed);

    static Result MeasureChild(string game, Func<Play, int, SimulatedChild> createChild, int trials = Trials)
    {
        return Measure(game, trials, play: (trial, seed) =>
        {
            var child = createChild(trial.Play, seed);
            return trial.Run(child, () => trial.Act(child));
        });
    }

    static float MeasureBlindPlayer(string name, string game, int trials)
    {
        var result = Measure(game, trials, play: (trial, seed) =>
        {
            // Carries out what the blind player decides, without a reaction time.
            var hands = new SimulatedChild(trial.Play, seed, delay: 0);
            var player = BlindPlayer.All(trial.Play.World).First(player => player.Name == name);
            var tenthsOfSecond = 0; // The trial calls the function below ten times per second.
            return trial.Run(hands, () =>
            {
                player.Act(hands, tenthsOfSecond);
                tenthsOfSecond++;
            });
        });
        return result.Gain;
    }

    /// <summary>Runs several trials at the same time, each with another random seed, and returns their means.</summary>
    /// <param name="play">Plays a trial with this seed, and returns its gain.</param>
    static Result Measure(string game, int trials, Func<GameTrial, int, float> play)
    {
        var results = Enumerable.Range(0, trials).AsParallel().Select(seed =>
        {
            var trial = Open(game, seed);
            var gain = play(trial, seed);
            return new Result(gain, trial.FirstRoundSeconds);
        }).ToArray();
        return new(results.Average(result => result.Gain), results.Average(result => result.FirstRoundSeconds));
    }

    static GameTrial Open(string game, int seed = 0) => Play.WithSeed(seed, () => GameTrial.Open(game));
}
