namespace Whale.Tests.BlindPlayers;

/// <summary>Checks that a simulated child scores far more in each game than players who never look at the screen.</summary>
static class BlindPlayerList
{
    /// <summary>Minimum ratio between the score of a simulated child and the score of a player who never looks at the screen.</summary>
    const float MinRatio = 3;

    const int Trials = 5;

    /// <summary>A test ends early if the players' scores differ by this factor after a few trials.</summary>
    const float ClearRatio = 4;

    /// <summary>A test runs this many trials if the first few show no clear difference between the players.</summary>
    const int ManyTrials = 40;

    /// <summary>Number of trials for a slow simulated child. Many are needed, because the duration of the rounds varies a lot.</summary>
    const int SlowTrials = 20;

    /// <summary>Number of players who reach the final, after every player has played once.</summary>
    const int Finalists = 6;

    /// <summary>
    /// Prints how well simulated players do in each game, or only in the named games. Returns 1 if a player who never looks at the screen
    /// does too well.
    /// </summary>
    public static int Print(string[] names)
    {
        Console.WriteLine($"{"",-20}{"good",9}{"child",9}{"slow",9}{"round",9}{"blind",9}{"times",8}  the best blind player");
        var isEnough = true;
        foreach (var game in names is [] ? GameTrial.Games : names)
        {
            try
            {
                isEnough &= Print(game);
            }
            catch (AggregateException error)
            {
                Console.WriteLine($"{game,-20} {error.GetBaseException().Message}");
                isEnough = false;
            }
        }
        return isEnough ? 0 : 1;
    }

    static bool Print(string game)
    {
        var good = Measure(game, (play, seed) => new(play, seed, SimulatedChild.GoodDelay)).Gain;
        var (child, slow) = (Measure(game, Child).Gain, Measure(game, SimulatedChild.Slow, SlowTrials));
        var (player, blind) = BestPlayer(game);
        var times = child / MathF.Max(blind, 0.01f);
        var verdict = times >= MinRatio ? "" : $". The child should gain {MinRatio} times as much: see docs/blind-players.md";
        Console.WriteLine(FormattableString.Invariant(
            $"{game,-20}{good,9:0.#}{child,9:0.#}{slow.Gain,9:0.#}{slow.FirstRound,7:0} s{blind,9:0.#}{MathF.Min(times, 99),8:0.0}  {player}{verdict}"));
        return times >= MinRatio;
    }

    /// <summary>Returns whether a simulated player who never looks at the screen scores far less than one who does.</summary>
    public static bool IsBeaten(string player, string game)
    {
        return IsBeatenBy(ClearRatio, Trials) || IsBeatenBy(MinRatio, ManyTrials);

        bool IsBeatenBy(float times, int trials) => Measure(game, Child, trials).Gain >= GainOf(player, game, trials) * times;
    }

    static (string Player, float Gain) BestPlayer(string game)
    {
        var trial = Begin(game);
        return BlindPlayer.All(trial.Play.World).Where(player => !trial.IsChase || !player.FindsThings).Select(player => player.Name).AsParallel().AsOrdered()
            .Select(player => (Name: player, Gain: GainOf(player, game, trials: 1))).AsEnumerable()
            // This sort isn't parallel, so that players with equal gains always stay in the same order.
            .OrderByDescending(player => player.Gain).Take(Finalists)
            .Select(player => (player.Name, GainOf(player.Name, game, Trials))).MaxBy(player => player.Item2);
    }

    static SimulatedChild Child(Play play, int seed) => new(play, seed);

    static (float Gain, float FirstRound) Measure(string game, Func<Play, int, SimulatedChild> player, int trials = Trials) => Mean(game, trials, (trial, seed) =>
    {
        var child = player(trial.Play, seed);
        return trial.Run(child, () => trial.Act(child));
    });

    static float GainOf(string player, string game, int trials) => Mean(game, trials, (trial, seed) =>
    {
        var (blind, time) = (new SimulatedChild(trial.Play, seed, delay: 0), 0);
        var act = BlindPlayer.All(trial.Play.World).First(item => item.Name == player).Act;
        return trial.Run(blind, () => act(blind, time++));
    }).Gain;

    static (float Gain, float FirstRound) Mean(string game, int trials, Func<GameTrial, int, float> play)
    {
        var played = Enumerable.Range(0, trials).AsParallel().Select(seed =>
        {
            var trial = Begin(game, seed);
            return (Gain: play(trial, seed), trial.FirstRound);
        }).ToArray();
        return (played.Average(trial => trial.Gain), played.Average(trial => trial.FirstRound));
    }

    static GameTrial Begin(string game, int seed = 0) => Play.WithSeed(seed, () => GameTrial.Open(game));
}
