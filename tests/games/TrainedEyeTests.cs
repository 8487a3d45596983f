using Whale.App;
using Whale.Dichoptic.FallingFruit;
using Whale.Engine.Storage;
using Whale.Vision.Looming;

namespace Whale.Tests.Games;

public class TrainedEyeTests
{
    [Fact]
    public void The_next_game_marks_the_last_trained_eye_and_confirms_a_change()
    {
        var settings = GameSettings.Open(new MemorySettings());
        Assert.False(IsMarked(Play.Open(new LoomingScene(), settings), "左眼"));
        Play.Open(new LoomingScene(), settings).Tap("左眼").Get("开始");

        var play = Play.Open(new FallingFruitScene(), settings);
        Assert.True(IsMarked(play, "左眼"));
        Assert.False(IsMarked(play, "右眼"));
        play.Tap("右眼").Wait(4).Tap("右眼").Wait(4);
        Assert.Contains("要练哪只眼睛？", play.Texts);
        play.Tap("右眼").Wait(1).Tap("右眼").Get("开始");

        Assert.True(IsMarked(Play.Open(new LoomingScene(), settings), "右眼"));
    }

    static bool IsMarked(Play play, string eye) => play.Get(eye).Get<ButtonLook>()!.IsChosen;
}
