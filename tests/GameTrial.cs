using System.Reflection;
using Whale.App;
using Whale.Frame;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests;

/// <summary>
/// A started game that a simulated player plays, while the trial measures how many points or levels they gain. To include a game in
/// <c>./bench --blind-players</c>, give its test class a method that starts a trial, and mark it as
/// <see cref="UsedByTestsOfAllGamesAttribute"/>.
/// </summary>
/// <param name="Act">Chooses the child's next action, ten times per second.</param>
/// <param name="Score">
/// Returns the player's current score, such as points or levels. The trial adds up how much the score grows. By default, the score is the
/// playing time in seconds.
/// </param>
sealed record GameTrial(Play Play, Action<SimulatedChild> Act, Func<float>? Score = null)
{
    /// <summary>
    /// Beginnings of the texts on buttons that start or continue a game: next level, continue, go on, again, start, easy, done. If
    /// several of these buttons are visible, the player taps the one that comes first here.
    /// </summary>
    static readonly string[] NextButtonTexts = ["下一关", "继续", "接着", "再", "开始", "简单", "好了"];

    /// <summary>Seconds that a page needs to open, with some reserve.</summary>
    const float PageSeconds = 0.5f;

    /// <summary>The methods that start a trial. The keys are the names of the games.</summary>
    static readonly SortedDictionary<string, MethodInfo> StartMethods = FindStartMethods();

    static SortedDictionary<string, MethodInfo> FindStartMethods()
    {
        var startMethods = new SortedDictionary<string, MethodInfo>();
        foreach (var testClass in typeof(GameTrial).Assembly.GetTypes())
        {
            var methods = testClass.GetMethods(BindingFlags.Instance | BindingFlags.NonPublic);
            var startMethod = Array.Find(methods, method => method.IsDefined(typeof(UsedByTestsOfAllGamesAttribute)));
            if (startMethod != null) startMethods.Add(testClass.Name[..^"Tests".Length], startMethod);
        }
        return startMethods;
    }

    /// <summary>Names of the games that have a trial.</summary>
    public static IReadOnlyCollection<string> Games => StartMethods.Keys;

    /// <summary>
    /// If a test class has a trial but isn't named after a game, this is its name without "Tests". Null if all names are right.
    /// </summary>
    public static string? MisnamedGame
    {
        get
        {
            var gameNames = Scenes.All.Select(NameOfGame);
            return Games.Except(gameNames).FirstOrDefault();
        }
    }

    /// <summary>Returns the name of a scene's game, such as "Snake" for the namespace <c>Whale.TapGames.Snake</c>.</summary>
    public static string NameOfGame(ListedScene scene)
    {
        var gameNamespace = scene.Game;
        return gameNamespace.Split('.')[^1];
    }

    /// <summary>Returns the name of the game that begins with this scene, or null if no game with a trial does.</summary>
    public static string? FindGame(string scene)
    {
        var listedScene = Scenes.All.First(listed => listed.Name == scene);
        // The main screen lists all games, but no demos or further pages of games.
        if (!listedScene.IsOnMainScreen) return null;

        var game = NameOfGame(listedScene);
        return Games.Contains(game) ? game : null;
    }

    /// <summary>Opens a game and starts its trial.</summary>
    public static GameTrial Open(string game)
    {
        var startMethod = StartMethods[game];
        var tests = Activator.CreateInstance(startMethod.DeclaringType!);
        return (GameTrial)startMethod.Invoke(tests, [])!;
    }

    /// <summary>Returns true to end the trial before its time limit. The default always returns false.</summary>
    public Func<bool> IsOver { get; init; } = () => false;

    /// <summary>Maximum duration of the trial, in seconds.</summary>
    public float Seconds { get; init; } = 120;

    /// <summary>
    /// Whether the only task is to reach moving objects. Blind players who tap all objects then don't take part, because they would play as
    /// the game intends.
    /// </summary>
    public bool ExcludesPlayersWhoKnowObjects { get; init; }

    /// <summary>Duration of the first round or level.</summary>
    public float FirstRoundSeconds { get; private set; }

    /// <summary>The button that starts the game, or continues it after a round or a pause.</summary>
    public Button? NextButton
    {
        get
        {
            var usableButtons = Play.World.FindAll<Button>().FindAll(button => button.IsUsable);
            var buttonsWithText = usableButtons.FindAll(button => button.Node.GetInChildren<Label>());
            foreach (var text in NextButtonTexts)
            {
                var button = buttonsWithText.Find(button => TextOf(button).StartsWith(text, StringComparison.Ordinal));
                if (button) return button;
            }
            return null;

            static string TextOf(Button button) => button.Node.GetInChildren<Label>()!.Text;
        }
    }

    /// <summary>
    /// Plays one round after another. The player is a simulated child, or a very fast player who taps and swipes at random.
    /// </summary>
    /// <param name="beforeAction">
    /// Called before each action of the player, ten times per second, with the seconds since the start of the game.
    /// </param>
    public void PlayRounds(float seconds, bool isHasty, Action<float>? beforeAction = null)
    {
        var world = Play.World;
        // The child plays the game, or only carries out what the hasty player decides.
        var child = new SimulatedChild(Play, delay: isHasty ? 0 : SimulatedChild.Delay);
        var hastyPlayer = BlindPlayer.InHaste(world);
        var tenthsOfSecond = 0;
        // This copy of the trial doesn't end with a round, and nobody needs its score.
        var endlessTrial = this with { Score = null, IsOver = () => false, Seconds = seconds };
        endlessTrial.Run(child, ChooseAction);

        void ChooseAction()
        {
            beforeAction?.Invoke((float)world.Time.RealNow);
            if (isHasty)
            {
                hastyPlayer.Act(child, tenthsOfSecond);
                tenthsOfSecond++;
            }
            else
            {
                // The copy of the trial goes on between the rounds, but the child doesn't act then.
                var isRoundOver = IsOver();
                if (!isRoundOver) Act(child);
            }
        }
    }

    /// <summary>Lets a player act until the trial is over and returns the total gain.</summary>
    /// <param name="decide">Decides what the player does next. For a child who looks at the screen, this calls <see cref="Act"/>.</param>
    public float Run(SimulatedChild player, Action decide)
    {
        var time = Play.World.Time;
        var getScore = Score ?? (() => (float)time.Now); // Unlike RealNow, Now stands still while the game is paused.
        var firstScore = getScore();
        var lastScore = firstScore;
        var totalGain = 0f;
        var endTime = time.RealNow + Seconds;
        Play.World.LeaveGame = () => { }; // A random tap must not leave the game.
        while (true)
        {
            var remainingSeconds = (float)(endTime - time.RealNow);
            var roundSeconds = player.Play(remainingSeconds, AddGainAndDecide, until: IsRoundOver);
            AddGain(); // The player may have scored since their last decision.
            if (FirstRoundSeconds == 0) FirstRoundSeconds = roundSeconds;
            if (time.RealNow >= endTime || IsOver()) return totalGain;

            // A button has appeared that begins the next round or continues this one. The page with the button needs a moment to open.
            Play.Wait(PageSeconds);
            var nextButton = NextButton;
            if (nextButton) Play.Tap(nextButton).Wait(PageSeconds);
        }

        void AddGainAndDecide()
        {
            AddGain();
            decide();
        }

        // Adds the change in score to the total. If the score falls to its first value or below, a new round has reset it, so this change
        // doesn't count.
        void AddGain()
        {
            var score = getScore();
            var change = score - lastScore;
            var wasReset = change < 0 && score <= firstScore;
            if (!wasReset) totalGain += change;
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
