using Whale.App;
using Whale.Frame;

namespace Whale.Tests.App;

/// <summary>Going back a few times leads from any page of any game to the main screen.</summary>
public class BackNavigationTests
{
    /// <summary>How often a scene is tapped at random before the player goes back.</summary>
    static readonly int[] TapCounts = [0, 7, 14];

    /// <summary>The player gives up after going back this often.</summary>
    const int MaxSteps = 8;

    public static TheoryData<string> Categories => [.. Scenes.All.Select(scene => scene.Category).Distinct()];

    [Theory]
    [MemberData(nameof(Categories))]
    public void Repeated_taps_on_the_arrow_lead_home_from_any_page(string category)
    {
        var scenes = Scenes.All.Where(scene => scene.Category == category && scene.Name != "MainScene" && HasBackArrow(scene));
        var failures =
            from scene in scenes
            from tapCount in TapCounts
            let failure = PlayAndGoHome(scene.Name, tapCount)
            where failure != null
            select failure;
        Assert.Empty(failures);
    }

    /// <summary>All scenes of a game have the arrow if the main screen lists one of them.</summary>
    static bool HasBackArrow(ListedScene scene)
    {
        var scenesOfGame = Scenes.All.Where(other => other.Game == scene.Game);
        return scenesOfGame.Any(other => other.IsOnMainScreen);
    }

    /// <summary>Taps at random in a game, then tries to go back to the main screen. Returns an error message if this fails.</summary>
    static string? PlayAndGoHome(string scene, int tapCount)
    {
        var play = Open(scene);
        var dice = new Dice(seed: tapCount);
        for (var tap = 0; tap < tapCount; tap++)
        {
            play.Tap(ChoosePosition(play, dice));
            play.Wait(0.5f);
        }

        var visitedPages = new List<string>();
        for (var step = 0; step < MaxSteps && !IsHome(play); step++)
        {
            var firstTexts = string.Join(' ', play.Texts.Take(4));
            visitedPages.Add(firstTexts);
            GoBack(play);
        }
        return IsHome(play) ? null : $"{scene} after {tapCount} taps: {string.Join(" > ", visitedPages)}";
    }

    /// <summary>Chooses a button in most cases, or any position on the screen.</summary>
    static Vector2 ChoosePosition(Play play, Dice dice)
    {
        var buttons = play.World.FindAll<Button>().FindAll(button => button.IsUsable && button.Node.GetInParents<TrReturnButton>() == null);
        if (buttons.Count == 0 || !dice.Chance(0.7f))
            return new(dice.Range(0, Screen.Size.X), dice.Range(0, Screen.Size.Y));
        return play.World.Pointer.ScreenPositionOf(dice.Pick(buttons).Node);
    }

    /// <summary>Goes back as a child does: taps the arrow, taps again if the game asks for it, and confirms.</summary>
    static void GoBack(Play play)
    {
        var needsSecondTap = play.World.FindAll<IUnsavedProgress>().Exists(game => game.HasUnsavedProgress);
        if (needsSecondTap) TapArrow(play);
        TapArrow(play);

        var isAskedToConfirm = play.Texts.Contains("确定要现在退出吗？") || play.Texts.Contains("继续训练");
        if (isAskedToConfirm) play.Tap("退出").Wait(0.3f);
    }

    static void TapArrow(Play play) => play.Tap(play.Get<TrReturnButton>().returnButton).Wait(0.6f);

    static bool IsHome(Play play) => play.World.SceneName == "MainScene";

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
            scene.Name == "MainScene" ? scene with { Create = () => new EmptyScene() } : scene;
    }

    sealed class EmptyScene : GameScene
    {
        protected override void Build() { }
    }
}
