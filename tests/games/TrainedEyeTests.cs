using Whale.App;
using Whale.Dichoptic.FallingFruit;
using Whale.Engine.Storage;
using Whale.Vision.Looming;

namespace Whale.Tests.Games;

public class TrainedEyeTests
{
    const string LeftEye = "左眼";
    const string RightEye = "右眼";

    /// <summary>After a tap on the other eye, the button waits 3 s for a second tap that confirms the choice.</summary>
    const float SecondsUntilTapIsForgotten = 4;

    readonly Settings settings = GameSettings.Open(new MemorySettings());

    [Fact]
    public void The_next_game_marks_the_last_trained_eye()
    {
        var firstGame = Play.Open(new LoomingScene(), settings);
        Assert.False(IsMarked(firstGame, LeftEye));
        ChooseLeftEye();

        var nextGame = Play.Open(new FallingFruitScene(), settings);
        Assert.True(IsMarked(nextGame, LeftEye));
        Assert.False(IsMarked(nextGame, RightEye));
    }

    /// <summary>Opens a game and chooses the left eye there. If no other eye was trained before, one tap is enough.</summary>
    void ChooseLeftEye()
    {
        var play = Play.Open(new LoomingScene(), settings).Tap(LeftEye);
        Assert.Contains("开始", play.Texts);
    }

    static bool IsMarked(Play play, string eye) => play.Get(eye).Get<ButtonLook>()!.IsChosen;

    [Fact]
    public void Choosing_the_other_eye_takes_two_taps_in_a_row()
    {
        ChooseLeftEye();
        var play = Play.Open(new FallingFruitScene(), settings);
        play.Tap(RightEye).Wait(SecondsUntilTapIsForgotten);
        play.Tap(RightEye).Wait(SecondsUntilTapIsForgotten);
        Assert.Contains("要练哪只眼睛？", play.Texts); // The game still asks which eye to train.

        play.Tap(RightEye).Wait(1);
        play.Tap(RightEye);
        Assert.Contains("开始", play.Texts);
        var nextGame = Play.Open(new LoomingScene(), settings);
        Assert.True(IsMarked(nextGame, RightEye));
    }
}
