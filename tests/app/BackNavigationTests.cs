using Whale.App;
using Whale.Frame;

namespace Whale.Tests.App;

/// <summary>Checks that the back arrow leads from any page of any game to the main screen.</summary>
public class BackNavigationTests
{
    const string MainScreen = "MainScene";

    /// <summary>How often a scene is tapped at random before the player goes back. Each number leads to other pages.</summary>
    static readonly int[] TapCounts = [0, 7, 14];

    /// <summary>The player gives up after going back this often.</summary>
    const int MaxSteps = 8;

    /// <summary>Probability that a random tap hits a button instead of any position on the screen.</summary>
    const float ButtonProbability = 0.7f;

    /// <summary>Names of the games that the main screen lists. All their scenes have the back arrow.</summary>
    public static TheoryData<string> Games
    {
        get
        {
            var scenesOnMainScreen = Scenes.All.Where(scene => scene.IsOnMainScreen);
            return [.. scenesOnMainScreen.Select(GameTrial.NameOfGame).Distinct()];
        }
    }

    [Theory]
    [MemberData(nameof(Games))]
    public void Repeated_taps_on_the_arrow_lead_home_from_any_page(string game)
    {
        foreach (var scene in ScenesOfGames.Of(game))
        {
            foreach (var tapCount in TapCounts)
            {
                var play = Open(scene.Name);
                TapAtRandom(play, tapCount);
                var visitedPages = GoHome(play);
                Assert.True(IsHome(play), $"{scene.Name} after {tapCount} taps: {string.Join(" > ", visitedPages)}");
            }
        }
    }

    static Play Open(string scene)
    {
        var scenes = Scenes.All.Select(WithoutMainScreen).ToArray();
        var world = new World(scenes);

        // Skips the page that asks the player to measure the screen with a travel card.
        world.Ruler.PixelWidth = 0.25f;

        GameShell.AddToGames(world, scenes);
        world.Load(scene);
        return new Play(world);

        // The real main screen would need a signed-in child, so an empty scene replaces it.
        static ListedScene WithoutMainScreen(ListedScene scene) =>
            scene.Name == MainScreen ? scene with { Create = () => new EmptyScene() } : scene;
    }

    static void TapAtRandom(Play play, int tapCount)
    {
        var dice = new Dice(seed: tapCount);
        for (var tap = 0; tap < tapCount; tap++)
        {
            var position = ChoosePosition(play, dice);
            play.Tap(position).Wait(0.5f);
        }
    }

    /// <summary>Chooses a random button, but never the back arrow. In some cases, chooses any position on the screen instead.</summary>
    static Vector2 ChoosePosition(Play play, Dice dice)
    {
        var buttons = play.World.FindAll<Button>().FindAll(button => button.IsUsable && !IsBackArrow(button));
        var choosesButton = buttons.Count > 0 && dice.Chance(ButtonProbability);
        if (choosesButton) return play.World.Viewport.ScreenPositionOf(dice.Pick(buttons).Node);
        return new(dice.Range(0, Screen.Size.X), dice.Range(0, Screen.Size.Y));
    }

    static bool IsBackArrow(Button button) => button.Node.GetInParents<TrReturnButton>() != null;

    /// <summary>Goes back until the main screen opens, or the player gives up. Returns the first texts of each page on the way.</summary>
    static List<string> GoHome(Play play)
    {
        var visitedPages = new List<string>();
        while (!IsHome(play) && visitedPages.Count < MaxSteps)
        {
            var firstTexts = string.Join(' ', play.Texts.Take(4));
            visitedPages.Add(firstTexts);
            GoBack(play);
        }
        return visitedPages;
    }

    static bool IsHome(Play play) => play.World.SceneName == MainScreen;

    /// <summary>Goes back as a child does: taps the arrow, taps again if the game asks for it, and confirms.</summary>
    static void GoBack(Play play)
    {
        // If progress would be lost, the first tap only shows a question mark on the arrow.
        var needsSecondTap = play.World.FindAll<IUnsavedProgress>().Exists(game => game.HasUnsavedProgress);
        if (needsSecondTap) TapArrow(play);
        TapArrow(play);

        // A popup may ask the child to stay: "Do you really want to leave now?", with the buttons "go on training" and "leave".
        var isAskedToConfirm = play.Texts.Contains("确定要现在退出吗？") || play.Texts.Contains("继续训练");
        if (isAskedToConfirm) play.Tap("退出").Wait(0.3f);
    }

    static void TapArrow(Play play) => play.Tap(play.Get<TrReturnButton>().returnButton).Wait(0.6f);

    sealed class EmptyScene : GameScene
    {
        protected override void Build() { }
    }
}
