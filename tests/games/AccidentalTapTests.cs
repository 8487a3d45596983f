using KitPages = Whale.Kit.Pages;

namespace Whale.Tests.Games;

public class AccidentalTapTests
{
    public static TheoryData<string> Games => [.. GameTrial.Games];

    [Theory]
    [MemberData(nameof(Games))]
    public void No_single_tap_on_a_button_discards_a_round(string name)
    {
        for (var number = 0; ; number++)
        {
            var play = GameTrial.Open(name).Play.Wait(0.6f);
            var (game, buttons) = (play.World.Find<Game>(), play.World.FindAll<Button>().FindAll(button => button.IsUsable));
            if (!game || number == buttons.Count) return;
            play.Tap(buttons[number]);
            Assert.True(KitPages.Of(game.gamePanel).IsInHistory(game.gamePanel), $"A single tap on \"{buttons[number].Node}\" leaves the round.");
        }
    }
}
