namespace Whale.Tests.BlindPlayers;

/// <summary>Compares how much a simulated child and players who never look at the screen gain in each game, and prints a list.</summary>
static class BlindPlayerList
{
    /// <summary>Minimum ratio between the score of a simulated child and the score of a player who never looks at the screen.</summary>
    const float MinRatio = 3;

    /// <summary>The table shows ratios up to this value, because a blind player who gains nothing would make them infinite.</summary>
    const float MaxShownRatio = 99;

    const int Trials = 5;

    /// <summary>A test ends early if the players' scores differ by this factor after a few trials.</summary>
    const float ClearRatio = 4;

    /// <summary>A test runs this many trials if the first few show no clear difference between the players.</summary>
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
        var (blindPlayer, blindGain) = FindBestBlindPlayer(game);

        var ratio = child.Gain / MathF.Max(blindGain, 0.01f);
        var isChildFarBetter = ratio >= MinRatio;
        var advice = isChildFarBetter ? "" : $". The child should gain {MinRatio} times as much: see docs/blind-players.md";
        var gains = FormattableString.Invariant($"{good.Gain,9:0.#}{child.Gain,9:0.#}{slow.Gain,9:0.#}{slow.FirstRoundSeconds,7:0} s{blindGain,9:0.#}");
        var shownRatio = FormattableString.Invariant($"{MathF.Min(ratio, MaxShownRatio),8:0.0}");
        Console.WriteLine($"{game,-20}{gains}{shownRatio}  {blindPlayer}{advice}");
        return isChildFarBetter;
    }

    /// <summary>
    /// Lets a simulated child and a player who never looks at the screen play a game several times. Fails unless the child scores far more.
    /// </summary>
    /// <param name="againstBlindPlayer">The <see cref="BlindPlayer.Name"/> of one of <see cref="BlindPlayer.All"/>.</param>
    public static void PlayAndAssertChildWins(string game, string againstBlindPlayer)
    {
        var childWins = IsChildBetterBy(ClearRatio, Trials) || IsChildBetterBy(MinRatio, ManyTrials);
        Assert.True(childWins, $"The child doesn't score {MinRatio} times as much as the blind player \"{againstBlindPlayer}\".");

        bool IsChildBetterBy(float ratio, int trials)
        {
            var childGain = MeasureChild(game, CreateChild, trials).Gain;
            return childGain >= MeasureBlindPlayer(againstBlindPlayer, game, trials) * ratio;
        }
    }

    static (string Name, float Gain) FindBestBlindPlayer(string game)
    {
        var trial = Open(game);
        var players = BlindPlayer.All(trial.Play.World);

        // If the only task is to reach moving objects, a player who knows where they are plays the game as intended.
        if (trial.ExcludesPlayersWhoKnowObjects) players = Array.FindAll(players, player => !player.KnowsObjects);

        var results = players.AsParallel().AsOrdered()
            .Select(player => (player.Name, Gain: MeasureBlindPlayer(player.Name, game, trials: 1)))
            .ToArray();

        // OrderByDescending keeps the order of players with equal gains, so every run has the same finalists.
        var finalists = results.OrderByDescending(player => player.Gain).Take(Finalists);
        return finalists.Select(player => (player.Name, Gain: MeasureBlindPlayer(player.Name, game, Trials))).MaxBy(player => player.Gain);
    }

    static SimulatedChild CreateChild(Play play, int seed) => new(play, seed);

    static Result MeasureChild(string game, Func<Play, int, SimulatedChild> createChild, int trials = Trials)
    {
        return Measure(game, trials, (trial, seed) =>
        {
            var child = createChild(trial.Play, seed);
            return trial.Run(child, () => trial.Act(child));
        });
    }

    static float MeasureBlindPlayer(string name, string game, int trials)
    {
        var result = Measure(game, trials, (trial, seed) =>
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

    /// <param name="play">Plays a trial, and returns its gain.</param>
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
