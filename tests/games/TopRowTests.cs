using Whale.Frame;

namespace Whale.Tests.Games;

/// <summary>Tests that the back button and the clock, which the app puts in front of every game, cover nothing on its pages.</summary>
public class TopRowTests
{
    public static TheoryData<string> Games => ScenesOfGames.Games;

    [Theory]
    [MemberData(nameof(Games))]
    public void No_card_or_button_is_under_the_back_button_or_the_clock(string game)
    {
        foreach (var play in ScenesOfGames.OpenPages(game)) AssertNothingIsCovered(play);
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
