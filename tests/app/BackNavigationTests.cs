using Whale.App;
using Whale.Frame;

namespace Whale.Tests.App;

/// <summary>Going back a few times leads from any page of any game to the main screen.</summary>
public class BackNavigationTests
{
    const int Taps = 14, Steps = 8;

    public static TheoryData<string> Categories => [.. Scenes.All.Select(scene => scene.Category).Distinct()];

    [Theory]
    [MemberData(nameof(Categories))]
    public void Repeated_taps_on_the_arrow_lead_home_from_any_page(string category)
    {
        var lost = Scenes.All.Where(scene => scene.Category == category && scene.Name != "MainScene" && HasArrow(scene)).SelectMany(Walk);
        Assert.Empty(lost);
    }

    static bool HasArrow(ListedScene scene) => Scenes.All.Any(other => other.Game == scene.Game && other.Category != "-");

    /// <summary>
    /// Taps at random in a game, then tries to go back to the main screen. Returns an error message for each failed attempt.
    /// </summary>
    static IEnumerable<string> Walk(ListedScene scene)
    {
        for (var taps = 0; taps <= Taps; taps += Taps / 2)
        {
            var play = Open(scene.Name);
            var dice = new Dice(taps);
            for (var tap = 0; tap < taps; tap++)
            {
                var buttons = play.World.FindAll<Button>().FindAll(button => button.IsUsable && button.Node.GetInParents<TrReturnButton>() == null);
                play.Tap(buttons.Count > 0 && dice.Chance(0.7f) ? play.World.Pointer.ScreenPositionOf(dice.Pick(buttons).Node) : new(dice.Range(0, Screen.Size.X), dice.Range(0, Screen.Size.Y)));
                play.Wait(0.5f);
            }
            var pages = new List<string>();
            for (var step = 0; step < Steps && !IsHome(play); step++)
            {
                pages.Add(string.Join(' ', play.Texts.Take(4)));
                GoBack(play);
            }
            if (!IsHome(play)) yield return $"{scene.Name} after {taps} taps: {string.Join(" > ", pages)}";
        }
    }

    /// <summary>Goes back as a child does: taps the arrow, taps again if the game asks for it, and confirms.</summary>
    static void GoBack(Play play)
    {
        if (play.World.FindAll<IUnsavedProgress>().Exists(stake => stake.HasUnsavedProgress)) play.Tap(Arrow(play)).Wait(0.6f);
        play.Tap(Arrow(play)).Wait(0.6f);
        if (play.Texts.Contains("确定要现在退出吗？") || play.Texts.Contains("继续训练")) play.Tap("退出").Wait(0.3f);
    }

    static Button Arrow(Play play) => play.Get<TrReturnButton>().returnButton;

    static bool IsHome(Play play) => play.World.SceneName == "MainScene";

    static Play Open(string name)
    {
        ListedScene[] scenes = [new("MainScene", "", "", "-", "Frame", () => new Home()), .. Scenes.All.Skip(1)];
        var world = new World(scenes);
        // Skips the page that asks the player to measure the screen with a travel card.
        world.Ruler.PixelWidth = 0.25f;
        GameShell.Surround(world, scenes);
        world.Load(name);
        return new Play(world);
    }

    sealed class Home : GameScene
    {
        protected override void Build() { }
    }
}
