using Whale.Vision.Looming;

namespace Whale.Tests.Vision;

/// <summary>
/// Tests the exercise in which pairs of balls fly towards the child, who looks at the middle. Now and then, a UFO flies past that only the
/// trained eye sees.
/// </summary>
public class LoomingTests
{
    const string LeftEye = "左眼";
    const string RightEye = "右眼";

    [Fact]
    public void Balls_appear_in_bursts_of_three()
    {
        const int initialPairs = 15;
        var play = Begin();
        var game = play.Get<YcGameManager>();
        Assert.Equal(initialPairs + 1, game.GetActiveObjectCount()); // The first pair of a burst appears at once.
        play.Wait(0.2f);
        Assert.Equal(initialPairs + 3, game.GetActiveObjectCount());

        for (var second = 0; second < 20; second++)
        {
            play.Wait(1);
            Assert.InRange(game.GetActiveObjectCount(), 3, 33); // No new burst begins while 30 objects are flying.
        }
    }

    [Fact]
    public void Going_back_removes_everything_that_flies()
    {
        var play = Begin().Wait(5).Tap(Key.Escape);
        var game = play.Get<YcGameManager>();
        Assert.Equal(0, game.GetActiveObjectCount());
        Assert.False(game.IsPlaying);
    }

    [Fact]
    public void Only_the_trained_eye_sees_the_UFOs()
    {
        var play = Begin();
        Assert.Equal(Eye.Left, WaitForUFO(play).imageComponent.Eye);

        // The child returns to the first page, and chooses the other eye.
        play.Tap(Key.Escape).Wait(0.5f).Tap(Key.Escape).Wait(0.5f);
        play.Train(RightEye).Wait(0.5f).Tap("开始");
        Assert.Equal(Eye.Right, WaitForUFO(play).imageComponent.Eye);
    }

    static YcUFOController WaitForUFO(Play play) => play.Until(() => play.World.Find<YcUFOController>()).Get<YcUFOController>();

    [Fact]
    public void The_two_balls_of_a_pair_grow_while_they_make_the_eyes_converge()
    {
        var play = Begin();
        var pair = play.Get<YcGameManager>().Node.GetInChildren<YcCircleController>()!;
        var distances = new List<float>();
        var sizes = new List<float>();
        while (pair) // until the pair has left the screen
        {
            // The left eye sees only the blue ball. When this ball is on the right, the eyes converge.
            var blueX = pair.dots.Blue.Node.LocalPosition.X;
            var redX = pair.dots.Red.Node.LocalPosition.X;
            distances.Add(blueX - redX);
            sizes.Add(pair.Node.UniformScale);
            play.Frames(1);
        }
        const float maxDistance = 400; // Each ball moves up to 200 points sideways.
        Assert.Equal(maxDistance, distances.Max(), tolerance: 2f);
        Assert.InRange(distances[0], 0, 80);
        Assert.Equal(sizes.Order(), sizes);
    }

    [Fact]
    public void The_stars_shake_from_time_to_time()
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
    }

    [Fact]
    public void Going_back_moves_shaking_stars_to_their_usual_position()
    {
        var play = Begin();
        var stars = play.Get<YcBackgroundShaker>();
        play.Until(() => stars.IsShaking).Frames(2);
        Assert.NotEqual(Vector2.Zero, stars.Node.LocalPosition2D);
        play.Tap(Key.Escape);
        Assert.Equal(Vector2.Zero, stars.Node.LocalPosition2D);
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

    static Play Begin() => Play.Open(new LoomingScene()).Tap(LeftEye).Tap("开始");

    [Theory]
    [InlineData(LeftEye, "#2F6BFF", "#FF3348")]
    [InlineData(RightEye, "#FF3348", "#2F6BFF")]
    public void The_button_of_each_eye_shows_that_eye_open_behind_its_own_lens(string eye, string lensColor, string otherLensColor)
    {
        var play = Play.Open(new LoomingScene()).Wait(1);
        var buttonColors = ColorsAround(play.Get(eye), play);
        var lensPixels = buttonColors.Count(color => color == Color.Hex(lensColor));
        Assert.True(lensPixels > 500, $"Only {lensPixels} pixels have the colour of the lens.");
        Assert.DoesNotContain(Color.Hex(otherLensColor), buttonColors);
    }

    /// <summary>Returns the colours of 240 x 400 pixels around a node.</summary>
    static List<Color> ColorsAround(Node node, Play play)
    {
        var screenshot = play.Screenshot();
        var position = play.World.Viewport.ScreenPositionOf(node);
        var centerX = (int)position.X;
        var centerY = (int)(Screen.Size.Y - position.Y); // y points down on a screenshot
        var colors =
            from x in Enumerable.Range(centerX - 120, 240)
            from y in Enumerable.Range(centerY - 200, 400)
            select screenshot[x, y];
        return [.. colors];
    }
}
