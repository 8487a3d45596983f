using System.Reflection;

namespace Whale.Tests.Hands;

/// <summary>Shows for each game whether a child who looks gains much more than any hand that doesn't.</summary>
static class HandList
{
    /// <summary>So many times as much a child should gain.</summary>
    public const float Enough = 3;

    const int Visits = 5;

    /// <summary>So many hands play again, of those that were the best in their first visit.</summary>
    const int Finalists = 6;

    /// <summary>By name, the tests with a <see cref="Visit"/>.</summary>
    static readonly SortedDictionary<string, Func<Visit>> Games = new(typeof(HandList).Assembly.GetTypes()
        .Select(tests => (tests.Name, Visit: tests.GetProperty(nameof(Visit), BindingFlags.Instance | BindingFlags.NonPublic, null, typeof(Visit), [], null)))
        .Where(game => game.Visit != null)
        .ToDictionary(game => game.Name[..^"Tests".Length], game => (Func<Visit>)(() => (Visit)game.Visit!.GetValue(Activator.CreateInstance(game.Visit.DeclaringType!))!)));

    /// <summary>Prints a line for each game, or for those that are named, and returns 1 where a child gains too little.</summary>
    public static int Print(string[] names)
    {
        if (names.FirstOrDefault(name => !Games.ContainsKey(name)) is { } unknown)
        {
            Console.Error.WriteLine($"No game here is called {unknown}, only {string.Join(", ", Games.Keys)}.");
            return 1;
        }
        Console.WriteLine($"{"",-20}{"child",9}{"good",9}{"blind",9}{"times",8}  the best blind hand");
        var result = 0;
        foreach (var game in names is [] ? [.. Games.Keys] : names)
        {
            var (child, good) = (Look(game, Beginner.Delay), Look(game, Beginner.GoodDelay));
            var (hand, blind) = BestHand(game);
            var times = child / MathF.Max(blind, 0.01f);
            Console.WriteLine(FormattableString.Invariant($"{game,-20}{child,9:0.#}{good,9:0.#}{blind,9:0.#}{MathF.Min(times, 99),8:0.0}  {hand}"));
            if (times < Enough) result = 1;
        }
        return result;
    }

    /// <summary>How many times as much as a blind hand a child gains. For a game's own tests, where a hand has once done well.</summary>
    public static float Lead(string game, string hand) => Look(game, Beginner.Delay) / MathF.Max(Blind(game, hand, Visits), 0.01f);

    static float Look(string game, float delay) => Mean(Visits, seed =>
    {
        var visit = Begin(game, seed);
        var child = new Beginner(visit.Play, seed, delay);
        return visit.Run(child, () => visit.Look(child));
    });

    static (string Hand, float Gain) BestHand(string game) =>
        Hand.All(Begin(game, 1).Play.World).Select(hand => hand.Name).AsParallel()
            .OrderByDescending(hand => Blind(game, hand, 1)).Take(Finalists).ToArray()
            .Select(hand => (hand, Blind(game, hand, Visits))).MaxBy(hand => hand.Item2);

    static float Blind(string game, string name, int visits) => Mean(visits, seed =>
    {
        var visit = Begin(game, seed);
        var (blind, time) = (new Beginner(visit.Play, seed, delay: 0), 0);
        var hand = Hand.All(visit.Play.World).First(hand => hand.Name == name);
        return visit.Run(blind, () => hand.Act(blind, time++));
    });

    static float Mean(int visits, Func<int, float> play) => Enumerable.Range(1, visits).AsParallel().Average(play);

    static Visit Begin(string game, int seed)
    {
        Play.Seed = seed;
        return Games[game]();
    }
}
