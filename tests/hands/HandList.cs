namespace Whale.Tests.Hands;

/// <summary>Shows for each game how much more a child gains who looks than anybody who doesn't.</summary>
static class HandList
{
    /// <summary>So many times as much the child should gain.</summary>
    const float Enough = 3;

    const int Visits = 5;

    /// <summary>If the child gains less than this many times as much in the first visits, chance may have decided.</summary>
    const float Clear = 4;

    /// <summary>Number of visits that a test plays in that case.</summary>
    const int ManyVisits = 20;

    /// <summary>An error ends a round now or a minute later, so the slow child plays more of them.</summary>
    const int SlowVisits = 20;

    /// <summary>So many hands play all visits: those that gained the most in the first one.</summary>
    const int Finalists = 6;

    /// <summary>Prints a line for each game, or for those that are named, and returns 1 where the child gains too little.</summary>
    public static int Print(string[] names)
    {
        Console.WriteLine($"{"",-20}{"good",9}{"child",9}{"slow",9}{"round",9}{"blind",9}{"times",8}  the best blind hand");
        var isEnough = true;
        foreach (var game in names is [] ? Visit.Games : names)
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
        var good = Look(game, (play, seed) => new(play, seed, Beginner.GoodDelay)).Gain;
        var (child, slow) = (Look(game, Child).Gain, Look(game, Beginner.Slow, SlowVisits));
        var (hand, blind) = BestHand(game);
        var times = child / MathF.Max(blind, 0.01f);
        Console.WriteLine(FormattableString.Invariant(
            $"{game,-20}{good,9:0.#}{child,9:0.#}{slow.Gain,9:0.#}{slow.FirstRound,7:0} s{blind,9:0.#}{MathF.Min(times, 99),8:0.0}  {hand}"));
        return times >= Enough;
    }

    /// <summary>Whether a child who looks gains enough more than the hand with this name, for the tests of a game that it once won.</summary>
    public static bool IsBeaten(string hand, string game)
    {
        return IsBeatenBy(Clear, Visits) || IsBeatenBy(Enough, ManyVisits);

        bool IsBeatenBy(float times, int visits) => Look(game, Child, visits).Gain >= GainOf(hand, game, visits) * times;
    }

    static (string Hand, float Gain) BestHand(string game)
    {
        var visit = Begin(game);
        return Hand.All(visit.Play.World).Where(hand => !visit.IsChase || !hand.FindsThings).Select(hand => hand.Name).AsParallel().AsOrdered()
            .Select(hand => (Name: hand, Gain: GainOf(hand, game, visits: 1))).AsEnumerable()
            .OrderByDescending(hand => hand.Gain).Take(Finalists) // Here, and not in parallel, hands that are level keep their order.
            .Select(hand => (hand.Name, GainOf(hand.Name, game, Visits))).MaxBy(hand => hand.Item2);
    }

    static Beginner Child(Play play, int seed) => new(play, seed);

    static (float Gain, float FirstRound) Look(string game, Func<Play, int, Beginner> who, int visits = Visits) => Mean(game, visits, (visit, seed) =>
    {
        var child = who(visit.Play, seed);
        return visit.Run(child, () => visit.Look(child));
    });

    static float GainOf(string hand, string game, int visits) => Mean(game, visits, (visit, seed) =>
    {
        var (blind, time) = (new Beginner(visit.Play, seed, delay: 0), 0);
        var act = Hand.All(visit.Play.World).First(one => one.Name == hand).Act;
        return visit.Run(blind, () => act(blind, time++));
    }).Gain;

    static (float Gain, float FirstRound) Mean(string game, int visits, Func<Visit, int, float> play)
    {
        var played = Enumerable.Range(0, visits).AsParallel().Select(seed =>
        {
            var visit = Begin(game, seed);
            return (Gain: play(visit, seed), visit.FirstRound);
        }).ToArray();
        return (played.Average(visit => visit.Gain), played.Average(visit => visit.FirstRound));
    }

    static Visit Begin(string game, int luck = 0) => Play.WithLuck(luck, () => Visit.To(game));
}
