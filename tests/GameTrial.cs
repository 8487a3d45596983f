using System.Reflection;
using Whale.App;

namespace Whale.Tests;

/// <summary>
/// Plays a game with a simulated player, and measures the points or levels that the player gains. To include a game in
/// <c>./bench --blind-players</c>, give its test class a <c>GameTrial</c> property.
/// </summary>
/// <param name="Act">Chooses the child's next action, ten times per second.</param>
/// <param name="Gain">Returns the player's score, such as points or levels. By default, the score is the playing time in seconds.</param>
sealed record GameTrial(Play Play, Action<SimulatedChild> Act, Func<float>? Gain = null)
{
    static readonly SortedDictionary<string, PropertyInfo> All = new((
        from tests in typeof(GameTrial).Assembly.GetTypes()
        let trial = tests.GetProperty(nameof(GameTrial), BindingFlags.Instance | BindingFlags.NonPublic)
        where trial != null
        select (tests.Name[..^"Tests".Length], trial)).ToDictionary());

    /// <summary>Names of the games whose test class has a <c>GameTrial</c> property.</summary>
    public static IReadOnlyCollection<string> Games => All.Keys;

    /// <summary>Name of a trial that matches no game, or null.</summary>
    public static string? Misnamed => Games.Except(Scenes.All.Select(scene => scene.Game.Split('.')[^1])).FirstOrDefault();

    /// <summary>Opens a game by reading the <c>GameTrial</c> property of the game's test class.</summary>
    public static GameTrial Open(string game) => (GameTrial)All[game].GetValue(Activator.CreateInstance(All[game].DeclaringType!))!;

    /// <summary>Returns true to end the trial before its time limit. The default always returns false.</summary>
    public Func<bool> IsOver { get; init; } = () => false;

    /// <summary>Maximum duration of the trial, in seconds.</summary>
    public float Seconds { get; init; } = 120;

    /// <summary>Whether the only task is to reach moving objects.</summary>
    public bool IsChase { get; init; }

    /// <summary>Duration of the first round or level, in seconds.</summary>
    public float FirstRound { get; private set; }

    /// <summary>The button that starts the game, or continues it after a round or a pause.</summary>
    public Button? NextButton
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
            var took = player.Play((float)(end - time.RealNow), () => { AddGain(); act(); }, until: () => IsOver() || IsNewSecond() && NextButton);
            AddGain();
            if (FirstRound == 0) FirstRound = took;
            if (time.RealNow >= end || IsOver()) return sum;
            Play.Wait(0.5f);
            var next = NextButton;
            if (next) Play.Tap(next).Wait(0.5f);
        }

        bool IsNewSecond() => time.Frame % Play.UpdateRate == 0;

        // Adds the change in score to the sum, unless a new round has reset the score.
        void AddGain()
        {
            var now = gain();
            if (now > last || now > start) sum += now - last;
            last = now;
        }
    }
}
