using Whale.Frame;
using Whale.TapGames.BrickBreaker;

namespace Whale.Tests.Frame;

public class BackKeyTests
{
    [Fact]
    public void The_question_whether_to_leave_takes_the_back_key_before_the_game_does()
    {
        ListedScene[] scenes = [new("Bricks", "", "", "协同训练", "Bricks", () => new BrickBreakerScene())];
        var world = new World(scenes);
        GameShell.Surround(world, scenes);
        world.Load("Bricks");
        var play = new Play(world).Tap("开始");
        play.Tap(play.The<TrReturnButton>().returnButton!);
        Assert.Contains("继续训练", play.Texts);
        play.Tap(Key.Escape);
        Assert.DoesNotContain("继续训练", play.Texts);
        Assert.Equal(GameState.Playing, play.The<dzkGameManager_script>().gameState);
        play.Tap(Key.Escape);
        Assert.Equal(GameState.GameOver, play.The<dzkGameManager_script>().gameState);
    }
}
