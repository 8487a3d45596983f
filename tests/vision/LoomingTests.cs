using Whale.Vision.Looming;

namespace Whale.Tests.Vision;

public class LoomingTests
{
    [Fact]
    public void Balls_appear_in_bursts_and_disappear_when_the_child_goes_back()
    {
        var play = Begin();
        var game = play.Get<YcGameManager>();
        // 15 pairs of balls at first, and already one of the next 3, which appear one after another.
        Assert.Equal(16, game.GetActiveObjectCount());
        play.Wait(0.2f);
        Assert.Equal(18, game.GetActiveObjectCount());

        for (var second = 0; second < 20; second++)
        {
            play.Wait(1);
            Assert.InRange(game.GetActiveObjectCount(), 3, 33);
            // Now and then, a UFO flies past. Only the trained eye sees it.
            Assert.All(play.World.FindAll<YcUFOController>(), ufo => Assert.Equal(Eye.Left, ufo.imageComponent.Eye));
        }

        play.Tap(Key.Escape);
        Assert.Equal(0, game.GetActiveObjectCount());
        Assert.False(game.IsPlaying);

        play.Wait(0.5f).Tap(Key.Escape).Wait(0.5f);
        // The child trained the other eye before, so the game asks for a confirmation. `Train` gives it.
        play.Train("右眼").Wait(0.5f).Tap("开始");
        play.Until(() => play.World.Find<YcUFOController>() is not null);
        Assert.Equal(Eye.Right, play.Get<YcUFOController>().imageComponent.Eye);
    }

    [Fact]
    public void The_two_balls_of_a_pair_grow_while_they_make_the_eyes_converge()
    {
        var play = Begin();
        var pair = play.Get<YcGameManager>().Node.GetInChildren<YcCircleController>()!;
        var distances = new List<float>();
        var sizes = new List<float>();
        while (pair)
        {
            // The left eye sees only the blue ball. When this ball is on the right, the eyes converge.
            distances.Add(pair.dots.Blue.Node.LocalPosition.X - pair.dots.Red.Node.LocalPosition.X);
            sizes.Add(pair.Node.UniformScale);
            play.Wait(0.1f);
        }
        // Each ball moves up to 200 points sideways.
        Assert.Equal(400, distances.Max(), tolerance: 2f);
        Assert.True(distances.Max() > distances[0] + 320, "The two balls hardly move apart.");
        Assert.Equal(sizes.Order(), sizes);
    }

    [Fact]
    public void The_stars_shake_from_time_to_time_until_the_child_goes_back()
    {
        const float maxOffset = 12.5f; // on the widest screen
        var play = Begin();
        var stars = play.Get<YcBackgroundShaker>();
        var shakingMoments = 0;
        for (var moment = 0; moment < 30; moment++)
        {
            play.Wait(0.5f);
            if (stars.IsShaking) shakingMoments++;
            Assert.InRange(stars.Node.LocalPosition2D.Length(), 0, maxOffset);
        }
        Assert.InRange(shakingMoments, 1, 10);

        play.Until(() => stars.IsShaking, act: () => play.Frames(5));
        play.Tap(Key.Escape);
        Assert.Equal(default, stars.Node.LocalPosition2D);
    }

    [Fact]
    public void A_child_who_taps_the_screen_is_shown_again_where_to_look()
    {
        var play = Begin();
        var gaze = play.Get<YcGameManager>().gaze;
        Assert.True(gaze.IsActiveInTree);
        play.Wait(4);
        Assert.False(gaze.IsActiveInTree);
        play.Tap(Screen.Size / 3); // The exercise needs no taps, so any tap means that the child hasn't understood it.
        Assert.True(gaze.IsActiveInTree);
    }

    static Play Begin() => Play.Open(new LoomingScene()).Tap("左眼").Tap("开始");

    [Theory]
    [InlineData("左眼", "#2F6BFF", "#FF3348")]
    [InlineData("右眼", "#FF3348", "#2F6BFF")]
    public void The_button_of_each_eye_shows_that_eye_open_behind_its_own_lens(string text, string lensColor, string otherColor)
    {
        var play = Play.Open(new LoomingScene()).Wait(1);
        var screenshot = play.Screenshot();
        var button = play.World.Pointer.ScreenPositionOf(play.Get(text));
        var centerX = (int)button.X;
        var centerY = (int)(Screen.Size.Y - button.Y); // y points down on a screenshot
        var colors =
            from x in Enumerable.Range(centerX - 120, 240)
            from y in Enumerable.Range(centerY - 200, 400)
            select screenshot[x, y];
        var buttonColors = colors.ToList();
        Assert.True(buttonColors.Count(Color.Hex(lensColor).Equals) > 500);
        Assert.DoesNotContain(Color.Hex(otherColor), buttonColors);
    }
}
