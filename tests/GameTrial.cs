using System.Reflection;
using Whale.App;

namespace Whale.Tests;

/// <summary>
/// A game in progress, a child who plays it, and the gain to measure. A game whose tests have a property of this type takes part in
/// <c>./bench --blind-players</c>: <c>internal GameTrial GameTrial => new(play, ShootOrDodge, () => Score);</c>
/// </summary>
/// <param name="Act">Chooses the child's next action. Called ten times per second.</param>
/// <param name="Gain">What is measured, such as points or levels. By default, the seconds that the game has run.</param>
sealed record GameTrial(Play Play, Action<SimulatedChild> Act, Func<float>? Gain = null)
{
    static readonly SortedDictionary<string, PropertyInfo> All = new((
        from tests in typeof(GameTrial).Assembly.GetTypes()
        let trial = tests.GetProperty(nameof(GameTrial), BindingFlags.Instance | BindingFlags.NonPublic)
        where trial != null
        select (tests.Name[..^"Tests".Length], trial)).ToDictionary());

    /// <summary>Names of the games whose tests define a trial.</summary>
    public static IReadOnlyCollection<string> Games => All.Keys;

    /// <summary>
    /// Name of a game with a <see cref="GameTrial"/> but without a scene, or null. The name comes from the game's test class, which has to
    /// be named after the last part of the game's namespace.
    /// </summary>
    public static string? Misnamed => Games.Except(Scenes.All.Select(scene => scene.Game.Split('.')[^1])).FirstOrDefault();

    /// <summary>Opens a game and returns the trial that its tests define.</summary>
    public static GameTrial To(string game) => (GameTrial)All[game].GetValue(Activator.CreateInstance(All[game].DeclaringType!))!;

    /// <summary>Whether the measured round is over. By default, rounds are played until the time is up.</summary>
    public Func<bool> IsOver { get; init; } = () => false;

    /// <summary>The trial ends after this many seconds at the latest.</summary>
    public float Seconds { get; init; } = 120;

    /// <summary>
    /// Whether the only task is to reach moving objects. Blind players that are given the positions of objects are then left out of the
    /// comparison.
    /// </summary>
    public bool IsChase { get; init; }

    /// <summary>Seconds until the first round or level was over.</summary>
    public float FirstRound { get; private set; }

    /// <summary>The button that starts the game, or continues it after a round or a pause.</summary>
    Button? NextButton
    {
        get
        {
            var buttons = Play.World.FindAll<Button>().FindAll(button => button.IsUsable && button.Node.GetInChildren<Label>());
            return new[] { "下一关", "继续", "接着", "再", "开始", "简单" }
                .Select(word => buttons.Find(button => button.Node.GetInChildren<Label>()!.Text.StartsWith(word, StringComparison.Ordinal)))
                .FirstOrDefault(button => button);
        }
    }

    /// <summary>Lets a player act until the trial is over and returns the total gain.</summary>
    public float Run(SimulatedChild player, Action act)
    {
        var time = Play.World.Time;
        var gain = Gain ?? (() => (float)time.Now);
        var (start, last, sum, end) = (gain(), gain(), 0f, time.RealNow + Seconds);
        Play.World.LeaveGame = () => { };
        while (true)
        {
            var took = player.Play((float)(end - time.RealNow), () => { Count(); act(); }, until: () => IsOver() || time.Frame % 60 == 0 && NextButton);
            Count();
            if (FirstRound == 0) FirstRound = took;
            if (time.RealNow >= end || IsOver()) return sum;
            Play.Wait(0.5f);
            var next = NextButton;
            if (next) Play.Tap(next).Wait(0.5f);
        }

        // Adds the change of the gain to the sum. A fall to the initial value isn't subtracted, because it only means that a new round or
        // level has begun.
        void Count()
        {
            var now = gain();
            if (now > last || now > start) sum += now - last;
            last = now;
        }
    }
}
