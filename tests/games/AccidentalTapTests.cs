using KitPages = Whale.Kit.Pages;

namespace Whale.Tests.Games;

public class AccidentalTapTests
{
    /// <summary>Seconds until the page of the round has opened.</summary>
    const float PageSeconds = 0.6f;

    public static TheoryData<string> Games => [.. GameTrial.Games];

    [Theory]
    [MemberData(nameof(Games))]
    public void Each_button_can_be_pressed(string game)
    {
        foreach (var (play, button) in ButtonRounds.Begin(game, PageSeconds))
        {
            play.Down(button);
            var hasDisappeared = !button.IsRunning;
            var hasReacted = button.IsHeld || hasDisappeared;
            Assert.True(hasReacted, $"Something covers \"{button.Node}\", so it can't be pressed.");
        }
    }

    [Theory]
    [MemberData(nameof(Games))]
    public void No_single_tap_discards_a_round(string game)
    {
        foreach (var (play, button) in ButtonRounds.Begin(game, PageSeconds))
        {
            // A scene without a Game has no round that a tap could discard.
            if (play.World.Find<Game>() is not { } startedGame) return;

            play.Tap(button);
            var pageOfRound = startedGame.gamePanel;
            // The history includes the open page, so this is also true if the tap hasn't changed the page.
            var canReturnToRound = KitPages.Of(pageOfRound).IsInHistory(pageOfRound);
            Assert.True(canReturnToRound, $"A single tap on \"{button.Node}\" leaves the round.");
        }
    }
}
