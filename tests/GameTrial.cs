using System.Reflection;

namespace Whale.Tests;

/// <summary>
/// A game that has begun, how a child plays it who looks, and what counts. Where the tests of a game have one, it takes part in
/// <c>./bench --blind-players</c>: <c>internal Visit Visit => new(play, ShootOrDodge, () => Score);</c>
/// </summary>
/// <param name="Look">What the child wants, asked ten times a second.</param>
/// <param name="Gain">What counts, such as points or levels; if nothing is said, the seconds that the game has run.</param>
sealed record GameTrial(Play Play, Action<SimulatedChild> Look, Func<float>? Gain = null)
{
    static readonly SortedDictionary<string, PropertyInfo> All = new((
        from tests in typeof(GameTrial).Assembly.GetTypes()
        let trial = tests.GetProperty(nameof(GameTrial), BindingFlags.Instance | BindingFlags.NonPublic)
        where trial != null
        select (tests.Name[..^"Tests".Length], trial)).ToDictionary());

    /// <summary>The names of those whose tests have one.</summary>
    public static IReadOnlyCollection<string> Games => All.Keys;

    /// <summary>Begins a game.</summary>
    public static GameTrial To(string game) => (GameTrial)All[game].GetValue(Activator.CreateInstance(All[game].DeclaringType!))!;

    /// <summary>Whether the round is over that counts. Where nothing is said, as many rounds count as there is time for.</summary>
    public Func<bool> IsOver { get; init; } = () => false;

    /// <summary>At most.</summary>
    public float Seconds { get; init; } = 120;

    /// <summary>Whether all that the game asks for is to meet what moves. Then a hand that finds things has looked.</summary>
    public bool IsChase { get; init; }

    /// <summary>After how many seconds the first round or level was over.</summary>
    public float FirstRound { get; private set; }

    /// <summary>What one taps after a won round, a pause or a lost round, or to begin.</summary>
    Button? WayOn
    {
        get
        {
            var buttons = Play.World.FindAll<Button>().FindAll(button => button.IsUsable && button.Node.GetInChildren<Label>());
            return new[] { "下一关", "继续", "接着", "再", "开始", "简单" }
                .Select(word => buttons.Find(button => button.Node.GetInChildren<Label>()!.Text.StartsWith(word, StringComparison.Ordinal)))
                .FirstOrDefault(button => button);
        }
    }

    /// <summary>Lets a hand play, and returns what it gains.</summary>
    public float Run(SimulatedChild player, Action act)
    {
        var time = Play.World.Time;
        var gain = Gain ?? (() => (float)time.Now);
        var (start, last, sum, end) = (gain(), gain(), 0f, time.RealNow + Seconds);
        Play.World.Leave = () => { };
        while (true)
        {
            var took = player.Play((float)(end - time.RealNow), () => { Count(); act(); }, until: () => IsOver() || time.Frame % 60 == 0 && WayOn);
            Count();
            if (FirstRound == 0) FirstRound = took;
            if (time.RealNow >= end || IsOver()) return sum;
            Play.Wait(0.5f);
            var next = WayOn;
            if (next) Play.Tap(next).Wait(0.5f);
        }

        // Where it falls back to what it was at first, a new round or level has begun, which takes nothing away.
        void Count()
        {
            var now = gain();
            if (now > last || now > start) sum += now - last;
            last = now;
        }
    }
}
