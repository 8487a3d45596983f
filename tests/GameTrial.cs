using System.Reflection;
using Whale.App;

namespace Whale.Tests;

/// <summary>
/// Plays a game with a simulated player, and measures the points or levels that the player gains. To include a game in
/// <c>./bench --blind-players</c>, give its test class a <c>GameTrial</c> property.
/// </summary>
/// <param name="Act">Chooses the child's next action, ten times per second.</param>
/// <param name="Gain">
/// Returns the player's current score, such as points or levels. The trial adds up how much the score grows. By default, the score is the
/// playing time in seconds.
/// </param>
sealed record GameTrial(Play Play, Action<SimulatedChild> Act, Func<float>? Gain = null)
{
    /// <summary>Beginnings of the texts on buttons that start or continue a game, the preferred ones first.</summary>
    static readonly string[] NextButtonTexts = ["下一关", "继续", "接着", "再", "开始", "简单"];

    /// <summary>The <c>GameTrial</c> property of each test class that has one. The keys are the names of the games.</summary>
    static readonly SortedDictionary<string, PropertyInfo> Trials = FindTrials();

    static SortedDictionary<string, PropertyInfo> FindTrials()
    {
        var trials = new SortedDictionary<string, PropertyInfo>();
        foreach (var testClass in typeof(GameTrial).Assembly.GetTypes())
        {
            var trial = testClass.GetProperty(nameof(GameTrial), BindingFlags.Instance | BindingFlags.NonPublic);
            if (trial != null) trials.Add(testClass.Name[..^"Tests".Length], trial);
        }
        return trials;
    }

    /// <summary>Names of the games whose test class has a <c>GameTrial</c> property.</summary>
    public static IReadOnlyCollection<string> Games => Trials.Keys;

    /// <summary>Name of a trial that matches no game, or null.</summary>
    public static string? Misnamed
    {
        get
        {
            var gameNames = Scenes.All.Select(scene => scene.Game.Split('.')[^1]);
            return Games.Except(gameNames).FirstOrDefault();
        }
    }

    /// <summary>Opens a game by reading the <c>GameTrial</c> property of the game's test class.</summary>
    public static GameTrial Open(string game)
    {
        var trial = Trials[game];
        var tests = Activator.CreateInstance(trial.DeclaringType!);
        return (GameTrial)trial.GetValue(tests)!;
    }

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
            foreach (var text in NextButtonTexts)
            {
                var button = buttons.Find(button => TextOf(button).StartsWith(text, StringComparison.Ordinal));
                if (button) return button;
            }
            return null;

            static string TextOf(Button button) => button.Node.GetInChildren<Label>()!.Text;
        }
    }

    /// <summary>Lets a player act until the trial is over and returns the total gain.</summary>
    public float Run(SimulatedChild player, Action act)
    {
        var time = Play.World.Time;
        var getScore = Gain ?? (() => (float)time.Now);
        var firstScore = getScore();
        var lastScore = getScore();
        var totalGain = 0f;
        var endTime = time.RealNow + Seconds;
        Play.World.LeaveGame = () => { }; // A random tap must not leave the game.
        while (true)
        {
            var roundSeconds = player.Play((float)(endTime - time.RealNow), AddGainAndAct, until: IsRoundOver);
            AddGain();
            if (FirstRound == 0) FirstRound = roundSeconds;
            if (time.RealNow >= endTime || IsOver()) return totalGain;
            Play.Wait(0.5f);
            var nextButton = NextButton;
            if (nextButton) Play.Tap(nextButton).Wait(0.5f);
        }

        void AddGainAndAct()
        {
            AddGain();
            act();
        }

        // Adds the change in score to the total, unless a new round has reset the score.
        void AddGain()
        {
            var score = getScore();
            var wasReset = score <= lastScore && score <= firstScore;
            if (!wasReset) totalGain += score - lastScore;
            lastScore = score;
        }

        bool IsRoundOver()
        {
            if (IsOver()) return true;
            // Looks for the button only once per second, because that takes time.
            var isNewSecond = time.Frame % Play.UpdateRate == 0;
            return isNewSecond && NextButton;
        }
    }
}
