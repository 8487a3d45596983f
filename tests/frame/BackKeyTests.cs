using Whale.Frame;
using Whale.TapGames.BrickBreaker;
using Whale.Vision.PicturePairs;

namespace Whale.Tests.Frame;

public class BackKeyTests
{
    [Fact]
    public void The_question_whether_to_leave_takes_the_back_key_before_the_game_does()
    {
        var play = Leave(new BrickBreakerScene());
        Assert.Contains("继续训练", play.Texts);
        play.Tap(Key.Escape);
        Assert.DoesNotContain("继续训练", play.Texts);
        Assert.Equal(GameState.Playing, play.The<dzkGameManager_script>().gameState);
        play.Tap(Key.Escape);
        Assert.Equal(GameState.GameOver, play.The<dzkGameManager_script>().gameState);
    }

    [Fact]
    public void The_game_waits_for_the_answer_also_when_another_window_was_in_front_meanwhile()
    {
        var play = Leave(new PicturePairsScene());
        var pictures = play.The<skImageController>();
        var before = pictures.CurrentSeparation;
        play.World.Focus(false);
        play.World.Focus(true);
        play.Wait(0.5f);
        Assert.Equal(before, pictures.CurrentSeparation);
        play.Tap("继续训练").Wait(0.5f);
        Assert.NotEqual(before, pictures.CurrentSeparation);
    }

    /// <summary>Begins a game, and then wants to leave it.</summary>
    static Play Leave(Scene game)
    {
        ListedScene[] scenes = [new("Game", "", "", "协同训练", "Game", () => game)];
        var world = new World(scenes);
        world.Ruler.Pixel = 0.25f; // No game has to ask for a bank card.
        GameShell.Surround(world, scenes);
        world.Load("Game");
        var play = new Play(world).Tap("开始").Wait(0.5f);
        return play.Tap(play.The<TrReturnButton>().returnButton!);
    }
}
