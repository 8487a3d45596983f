using Whale.App;
using Whale.Dichoptic.FallingFruit;
using Whale.Engine.Storage;
using Whale.Vision.Looming;

namespace Whale.Tests.Games;

public class TrainedEyeTests
{
    const string LeftEye = "左眼";
    const string RightEye = "右眼";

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

    /// <summary>Opens a game and chooses the left eye there. For the first choice, one tap is enough.</summary>
    void ChooseLeftEye()
    {
        var play = Play.Open(new LoomingScene(), settings).Tap(LeftEye);
        Assert.Contains("开始", play.Texts);
    }

    static bool IsMarked(Play play, string eye) => play.Get(eye).Get<ButtonLook>()!.IsChosen;

    [Fact]
    public void Only_an_adult_who_holds_the_other_eye_can_change_the_trained_eye()
    {
        ChooseLeftEye();
        var play = Play.Open(new FallingFruitScene(), settings);
        for (var tap = 1; tap <= 5; tap++)
        {
            play.Tap(RightEye).Wait(0.1f);
            Assert.True(play.Get(LeftEye).EffectScale > 1); // The left eye answers, so that the child taps there.
            play.Wait(0.9f);
        }
        // Two short presses don't add up to a long one.
        for (var press = 1; press <= 2; press++) play.Down(play.Get(RightEye)).Wait(2).Up();
        Assert.Contains("哪只眼睛弱视？", play.Texts); // The game still asks which eye is weak.
        Assert.True(IsMarked(play, LeftEye));

        play.Down(play.Get(RightEye)).Wait(3.1f).Up();
        Assert.Contains("开始", play.Texts);
        var nextGame = Play.Open(new LoomingScene(), settings);
        Assert.True(IsMarked(nextGame, RightEye));
        nextGame.Tap(RightEye);
        Assert.Contains("开始", nextGame.Texts);
    }

    [Theory]
    [InlineData(2, 0)] // Both fingers are on the picture.
    [InlineData(4, 220)] // Only the first finger is on the picture.
    public void A_hand_that_rests_on_the_other_eye_doesnt_change_the_trained_eye(int fingers, float offset)
    {
        ChooseLeftEye();
        var play = Play.Open(new FallingFruitScene(), settings).Wait(1); // The page grows while it opens.
        var hand = play.World.Viewport.ScreenPositionOf(play.Get(RightEye)) + new Vector2(offset, 0);
        for (var finger = 0; finger < fingers; finger++) play.Touch((ulong)finger + 1, hand + new Vector2(60 * finger, 0));
        play.Wait(10);
        Assert.True(IsMarked(play, LeftEye));
    }

    [Fact]
    public void An_adult_can_change_the_trained_eye_while_a_childs_hand_rests_on_the_screen()
    {
        ChooseLeftEye();
        var play = Play.Open(new FallingFruitScene(), settings);
        const ulong child = 1;
        const ulong adult = 2;
        play.Touch(child, new Vector2(300, 100)).Wait(4).Touch(adult, play.Get(RightEye)).Wait(3.1f);
        Assert.True(IsMarked(Play.Open(new FallingFruitScene(), settings), RightEye));
    }

    [Fact]
    public void Enter_chooses_the_last_trained_eye_but_never_the_first_one()
    {
        const float secondsUntilEnterWorks = 1.1f;
        var firstGame = Play.Open(new LoomingScene(), settings).Wait(secondsUntilEnterWorks).Tap(Key.Enter);
        Assert.DoesNotContain("开始", firstGame.Texts);

        ChooseLeftEye();
        var nextGame = Play.Open(new FallingFruitScene(), settings).Wait(secondsUntilEnterWorks).Tap(Key.Enter);
        Assert.Contains("开始", nextGame.Texts);
    }

    [Fact]
    public void The_page_explains_how_to_change_the_eye_once_an_eye_has_been_chosen()
    {
        const string explanation = "选错了？请大人按住另一张图三秒。换别的孩子玩？别按，先换账号。";
        Assert.DoesNotContain(explanation, Play.Open(new LoomingScene(), settings).Texts);
        ChooseLeftEye();
        Assert.Contains(explanation, Play.Open(new LoomingScene(), settings).Texts);
    }
}
