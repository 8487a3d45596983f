using Whale.App;
using Whale.Frame;
using KitPages = Whale.Kit.Pages;

namespace Whale.Tests.Games;

/// <summary>Tests that the back button and the clock, which the app puts in front of every game, cover nothing on its pages.</summary>
public class TopRowTests
{
    /// <summary>Duration of the animation with which a page opens, in seconds.</summary>
    const float PageSeconds = 0.3f;

    public static TheoryData<string> Games => ScenesOfGames.Games;

    [Theory]
    [MemberData(nameof(Games))]
    public void No_card_or_button_is_under_the_back_button_or_the_clock(string game)
    {
        foreach (var scene in ScenesOfGames.Of(game))
        {
            if (!scene.IsOnMainScreen) continue;

            var world = new World(Scenes.All);
            GameShell.AddToGames(world, Scenes.All);
            world.Load(scene.Name);
            var play = new Play(world);
            AssertNothingIsCovered(play);

            if (world.Find<KitPages>() is not { } pages) continue;
            foreach (var page in pages.Node.Children.ToArray())
            {
                page.Open();
                play.Wait(PageSeconds);
                AssertNothingIsCovered(play);
            }
        }
    }

    static void AssertNothingIsCovered(Play play)
    {
        var shell = play.Get<TrReturnButton>();
        var backButton = AreaOf(shell.returnButton.Node.Get<Box>()!);
        var clock = AreaOf(shell.countdownPlate.Get<Box>()!);

        var widgetsOfGame = play.World.FindAll<Box>().Where(widget => !widget.Node.GetInParents<TrReturnButton>());
        var cardsAndButtons = widgetsOfGame.Where(widget => widget.Node.Get<RoundedPanel>() || widget.Node.Get<Button>());
        var coveredWidgets = cardsAndButtons.Where(widget => AreaOf(widget).Overlaps(backButton) || AreaOf(widget).Overlaps(clock));
        Assert.Empty(coveredWidgets.Select(widget => $"{widget.Node.Parent}/{widget.Node} at {AreaOf(widget)}"));
    }

    /// <summary>Returns the area of a widget in screen points.</summary>
    static Rect AreaOf(Box widget)
    {
        var corner = widget.LocalToScreen(widget.Corner);
        var oppositeCorner = widget.LocalToScreen(widget.Corner + widget.Size);
        return new(corner, oppositeCorner);
    }
}
