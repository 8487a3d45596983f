namespace Whale.Tests.BlindPlayers;

/// <summary>Shows for each game how much more a child gains who looks than anybody who doesn't.</summary>
static class BlindPlayerList
{
    /// <summary>So many times as much the child should gain.</summary>
    const float Enough = 3;

    const int Visits = 5;

    /// <summary>If the child gains less than this many times as much in the first visits, chance may have decided.</summary>
    const float Clear = 4;

    /// <summary>Number of visits that a test plays in that case.</summary>
    const int ManyVisits = 40;

    /// <summary>An error ends a round now or a minute later, so the slow child plays more of them.</summary>
    const int SlowVisits = 20;

    /// <summary>So many hands play all visits: those that gained the most in the first one.</summary>
    const int Finalists = 6;

    /// <summary>Prints a line for each game, or for those that are named, and returns 1 where the child gains too little.</summary>
    public static int Print(string[] names)
    {
        Console.WriteLine($"{"",-20}{"good",9}{"child",9}{"slow",9}{"round",9}{"blind",9}{"times",8}  the best blind hand");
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
        var (child, slow) = (Measure(game, Child).Gain, Measure(game, SimulatedChild.Slow, SlowVisits));
        var (hand, blind) = BestPlayer(game);
        var times = child / MathF.Max(blind, 0.01f);
        Console.WriteLine(FormattableString.Invariant(
            $"{game,-20}{good,9:0.#}{child,9:0.#}{slow.Gain,9:0.#}{slow.FirstRound,7:0} s{blind,9:0.#}{MathF.Min(times, 99),8:0.0}  {hand}"));
        return times >= Enough;
    }

    /// <summary>Whether a child who looks gains enough more than the hand with this name, for the tests of a game that it once won.</summary>
    public static bool IsBeaten(string hand, string game)
    {
        return IsBeatenBy(Clear, Visits) || IsBeatenBy(Enough, ManyVisits);

        bool IsBeatenBy(float times, int trials) => Measure(game, Child, trials).Gain >= GainOf(hand, game, trials) * times;
    }

    static (string Hand, float Gain) BestPlayer(string game)
    {
        var trial = Begin(game);
        return BlindPlayer.All(trial.Play.World).Where(player => !trial.IsChase || !player.FindsThings).Select(player => player.Name).AsParallel().AsOrdered()
            .Select(hand => (Name: hand, Gain: GainOf(hand, game, trials: 1))).AsEnumerable()
            .OrderByDescending(hand => hand.Gain).Take(Finalists) // Here, and not in parallel, hands that are level keep their order.
            .Select(hand => (hand.Name, GainOf(hand.Name, game, Visits))).MaxBy(hand => hand.Item2);
    }

    static SimulatedChild Child(Play play, int seed) => new(play, seed);

    static (float Gain, float FirstRound) Measure(string game, Func<Play, int, SimulatedChild> player, int trials = Visits) => Mean(game, trials, (trial, seed) =>
    {
        var child = player(trial.Play, seed);
        return trial.Run(child, () => trial.Look(child));
    });

    static float GainOf(string hand, string game, int trials) => Mean(game, trials, (trial, seed) =>
    {
        var (blind, time) = (new SimulatedChild(trial.Play, seed, delay: 0), 0);
        var act = BlindPlayer.All(trial.Play.World).First(item => item.Name == hand).Act;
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

    static GameTrial Begin(string game, int seed = 0) => Play.WithSeed(seed, () => GameTrial.To(game));
}
