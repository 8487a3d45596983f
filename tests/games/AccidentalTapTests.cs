using KitPages = Whale.Kit.Pages;

namespace Whale.Tests.Games;

public class AccidentalTapTests
{
    public static TheoryData<string> Games => [.. GameTrial.Games];

    [Theory]
    [MemberData(nameof(Games))]
    public void Each_button_can_be_tapped_and_no_single_tap_discards_a_round(string name)
    {
        for (var number = 0; ; number++)
        {
            var play = GameTrial.Open(name).Play.Wait(0.6f);
            var (game, buttons) = (play.World.Find<Game>(), play.World.FindAll<Button>().FindAll(button => button.IsUsable));
            if (!game || number == buttons.Count) return;
            play.Down(buttons[number]);
            Assert.True(buttons[number].IsPressed || !buttons[number].IsRunning, $"Something covers \"{buttons[number].Node}\", so it can't be pressed.");
            play.Up();
            Assert.True(KitPages.Of(game.gamePanel).IsInHistory(game.gamePanel), $"A single tap on \"{buttons[number].Node}\" leaves the round.");
        }
    }
}
