using KitPages = Whale.Kit.Pages;

namespace Whale.Tests.Games;

public class AccidentalTapTests
{
    public static TheoryData<string> Games => [.. GameTrial.Games];

    [Theory]
    [MemberData(nameof(Games))]
    public void Each_button_can_be_tapped_and_no_single_tap_discards_a_round(string name)
    {
        // Every button is tapped in a new round, because the tap may change the page.
        for (var index = 0; ; index++)
        {
            var play = GameTrial.Open(name).Play.Wait(0.6f);
            var game = play.World.Find<Game>();
            var buttons = play.World.FindAll<Button>().FindAll(button => button.IsUsable);
            if (!game) return; // A scene without a Game has no round that a tap could discard.
            if (index == buttons.Count) return;

            var button = buttons[index];
            play.Down(button);
            var hasDisappeared = !button.IsRunning;
            var hasReacted = button.IsPressed || hasDisappeared;
            Assert.True(hasReacted, $"Something covers \"{button.Node}\", so it can't be pressed.");

            play.Up();
            var pages = KitPages.Of(game.gamePanel);
            // The history includes the open page, so this is also true if the tap hasn't changed the page.
            var canReturnToRound = pages.IsInHistory(game.gamePanel);
            Assert.True(canReturnToRound, $"A single tap on \"{button.Node}\" leaves the round.");
        }
    }
}
