using Whale.Tests.BlindPlayers;
using Whale.Vision.RedBlue;
using Whale.Vision.WhaleClimb;

namespace Whale.Tests.Vision;

public class WhaleClimbTests
{
    /// <summary>Height of the upper edge of the screen above its centre, in world units.</summary>
    const float TopOfScreen = 5;

    /// <summary>The width of a pixel on the display in these tests, in millimetres.</summary>
    const float PixelWidth = 0.2f;

    internal GameTrial GameTrial
    {
        get
        {
            var play = Begin(gatherSeconds: 1, separateSeconds: 1, seed: Play.Seed + 1);
            var game = play.Get<jhcccGameManager>();
            return new(play, child => Steer(play, child), () => game.CurrentFloor) { IsOver = () => !game.IsPlaying };
        }
    }

    [Fact]
    public void The_halves_of_the_whale_move_half_as_far_as_was_measured()
    {
        const float gatherSeconds = 5;
        const float separateSeconds = 2;
        const float unitsPerPoint = 0.01f;
        const float halfSpeed = RangeTest.Speed * unitsPerPoint / 2;
        var play = Begin(gatherSeconds, separateSeconds);
        for (var round = 0; round < 2; round++)
        {
            var halves = play.Get<jhcccWhale>().halves;
            var offsets = new List<float>();
            for (var second = 0; second < 29; second++)
            {
                play.Wait(1);
                // The left eye sees only the blue half. When this half is on the right, the eyes converge.
                var offset = halves.Blue.Node.LocalPosition.X;
                Assert.Equal(-offset, halves.Red.Node.LocalPosition.X);
                offsets.Add(offset);
            }
            Assert.Equal(gatherSeconds * halfSpeed, offsets.Max(), tolerance: 0.1f);
            Assert.Equal(-separateSeconds * halfSpeed, offsets.Min(), tolerance: 0.1f);
            Assert.True(offsets[5] > 0, "The eyes don't converge first when a round begins.");
            play.Tap("再玩一次");
        }
    }

    [Fact]
    public void The_halves_of_the_whale_separate_equally_far_at_any_size_and_in_any_window()
    {
        var play = Begin(gatherSeconds: 2, separateSeconds: 1);
        var whale = play.Get<jhcccWhale>();
        var maxDistance = MeasureMaxDistance();

        whale.ApplyPowerUp(2);
        Assert.Equal(maxDistance, MeasureMaxDistance(), tolerance: 0.1f);
        whale.ApplyPowerUp(0.5f);
        Assert.Equal(maxDistance, MeasureMaxDistance(), tolerance: 0.1f);

        play.World.SetWindowSize(new(3840, 2160));
        play.Frames(1);
        Assert.Equal(maxDistance, MeasureMaxDistance(), tolerance: 0.1f);

        play.Until(() => !play.Get<jhcccGameManager>().IsPlaying).Wait(2).Tap("再玩一次");
        Assert.Equal(maxDistance, MeasureMaxDistance(), tolerance: 0.1f);

        // Returns how far the two halves of the whale move apart in the next 12 seconds, in millimetres on the display.
        float MeasureMaxDistance()
        {
            var maxDistance = 0f;
            var endTime = play.World.Time.Now + 12;
            while (play.World.Time.Now < endTime)
            {
                var distance = MillimetresX(whale.halves.Blue) - MillimetresX(whale.halves.Red);
                maxDistance = MathF.Max(maxDistance, distance);
                play.Frames(1);
            }
            return maxDistance;
        }

        float MillimetresX(Picture half)
        {
            var pointsX = play.World.Pointer.ScreenPositionOf(half.Node).X;
            return pointsX / play.World.Ruler.FromMillimetres(1);
        }
    }

    [Theory]
    [InlineData(80, 1.4f, 0.1f, 0.4f, 3f)] // A hasty child presses twice too early. The first time is a double click.
    [InlineData(0, 0.9f, 0.9f, 0.9f)] // A child with a squint sees double from the start.
    public void Only_the_third_early_answer_counts(float distance, params float[] secondsBeforeAnswers)
    {
        var play = Open();
        var results = new List<string>();
        play.World.Log.Written += entry => results.Add(entry.Text);
        for (var test = 1; test <= 2; test++)
        {
            Separate(play);
            foreach (var seconds in secondsBeforeAnswers) play.Wait(seconds).Tap(play.Get<RangeTest>().ConfirmButton);
            Assert.Equal(test, results.Count);
            var result = float.Parse(results[^1].Split(": ")[1]);
            Assert.Equal(distance, result, tolerance: 2f);
        }
        play.Wait(RangeTest.SecondsBeforeGame);
        Assert.True(play.Get<jhcccGameManager>().IsPlaying);

        // If both results are 0, the next round begins with the tests.
        play.Until(() => !play.Get<jhcccGameManager>().IsPlaying).Wait(2).Tap("再玩一次");
        Assert.Equal(distance == 0, play.Texts.Contains("现在检查集合范围"));
    }

    [Fact]
    public void Pictures_on_an_unknown_display_separate_little_but_leave_time_to_answer()
    {
        var play = Play.Open(new WhaleClimbScene());
        var test = play.Get<RangeTest>();
        Separate(play).Tap("没有卡").Wait(4).Tap(test.ConfirmButton);

        Separate(play).Wait(3.5f);
        Assert.True(test.ConfirmButton.Node.IsActiveInTree);

        play.Tap(test.ConfirmButton).Wait(1.5f);
        Assert.False(play.Get<jhcccGameManager>().IsPlaying, "The game begins before the child can see that the tests are done.");
        play.Wait(0.6f);
        Assert.True(play.Get<jhcccGameManager>().IsPlaying);
    }

    [Fact]
    public void A_child_who_never_answers_sees_the_guide_once_more_and_then_plays()
    {
        const float secondsToEdge = 27;
        const float secondsToMaxDivergence = 7;
        var play = Open();
        Separate(play).Wait(secondsToEdge);
        Assert.Contains("现在检查集合范围", play.Texts);
        Separate(play).Wait(secondsToEdge);
        Assert.Contains("现在检查散开范围", play.Texts);
        Separate(play).Wait(secondsToMaxDivergence + RangeTest.SecondsBeforeGame);
        Assert.True(play.Get<jhcccGameManager>().IsPlaying);

        var halves = play.Get<jhcccWhale>().halves;
        play.Wait(1);
        Assert.True(halves.Offset > 0, "A child who still saw one picture at the edge of the screen doesn't train to converge.");
        play.Wait(15);
        Assert.True(halves.Offset < 0, "A child who still saw one picture at the end of the second test doesn't train to diverge.");

        // Only diverging pictures have a maximum distance.
        const float pixelsPerUnit = 108;
        halves.Offset = 1000;
        Assert.Equal(1000, halves.Offset);
        halves.Offset = -1000;
        Assert.Equal(-EyePair.MaxOffsetMillimetres / PixelWidth / pixelsPerUnit, halves.Offset, tolerance: 0.01f);
    }

    [Fact]
    public void The_first_page_shows_demos_of_the_test_and_the_game_alternately()
    {
        var play = Open();
        Assert.Equal("RangeGuide", NextDemo());
        Assert.Equal("ClimbDemo", NextDemo());
        Assert.Equal("RangeGuide", NextDemo());

        // A child who returns from a test sees its demo again.
        Separate(play).Wait(1).Tap(Key.Escape);
        Assert.Equal("RangeGuide", NextDemo());

        // Returns the name of the current demo, and waits until it has ended.
        string NextDemo()
        {
            var demo = play.Wait(1).World.FindAll<Demo>().Single(demo => demo.Node.IsActiveInTree);
            play.Wait(1.2f);
            return demo.GetType().Name;
        }
    }

    [Fact]
    public void Going_back_from_a_measurement_leads_to_its_own_page()
    {
        var play = Open();
        foreach (var direction in new[] { "集合", "散开" })
        {
            Separate(play).Wait(1).Tap(Key.Escape);
            Assert.Contains($"现在检查{direction}范围", play.Texts);
            Separate(play).Wait(2).Tap(play.Get<RangeTest>().ConfirmButton);
        }
        play.Wait(RangeTest.SecondsBeforeGame);
        Assert.True(play.Get<jhcccGameManager>().IsPlaying);
    }

    [Fact]
    public void The_guide_hand_shows_the_gaps_until_the_child_has_found_one_alone()
    {
        var play = Begin(gatherSeconds: 1, separateSeconds: 1);
        var game = play.Get<jhcccGameManager>();
        var floorsWithHand = new HashSet<int>();
        var follower = new SimulatedChild(play);
        follower.Play(30, () =>
        {
            if (FindHand() is not { } hand) return;
            follower.Tap(hand.Position.X < 0 ? Key.Left : Key.Right);
            floorsWithHand.Add(game.CurrentFloor);
        });
        Assert.True(game.CurrentFloor > 3, $"A child who follows the guide hand reaches only floor {game.CurrentFloor}.");
        Assert.True(floorsWithHand.Count > 1, $"The guide hand appears on {floorsWithHand.Count} floors.");

        var child = new SimulatedChild(play);
        child.Play(30, () => Steer(play, child));
        Assert.True(game.IsPlaying);
        Assert.Null(FindHand());

        Node? FindHand() => game.gamePanel.Children.FirstOrDefault(node => node.Name == "Hand");
    }

    [Fact]
    public void The_first_collision_ends_the_climb_and_the_next_one_starts_from_below()
    {
        var play = Begin(gatherSeconds: 1, separateSeconds: 1);
        var game = play.Get<jhcccGameManager>();
        for (var second = 0; second < 100 && game.IsPlaying; second++) play.Wait(1);
        play.Wait(2);
        Assert.Contains($"游戏结束!\n到达层数: {game.CurrentFloor}F", play.Texts);

        play.Tap("再玩一次").Wait(3);
        Assert.True(game.IsPlaying);
        Assert.Equal(0, game.CurrentFloor);
        Assert.Single(play.World.FindAll<jhcccObstacle>());
    }

    [Theory]
    [InlineData("nothing")]
    [InlineData("Right held")]
    public void A_whale_that_stays_in_one_place_doesnt_climb_far(string player) => Assert.True(BlindPlayerList.IsBeaten(player, "WhaleClimb"));

    [Fact]
    public void The_effects_of_several_power_ups_on_the_whales_size_dont_add_up()
    {
        var play = Begin(gatherSeconds: 1, separateSeconds: 1);
        var whale = play.Get<jhcccWhale>();
        var spawner = play.Get<jhcccObstacleSpawner>();
        AssertSizeAfter(spawner.powerUpBigTemplate, 2);
        AssertSizeAfter(spawner.powerUpBigTemplate, 2);
        AssertSizeAfter(spawner.powerUpSmallTemplate, 0.5f);

        void AssertSizeAfter(Template powerUp, float size)
        {
            powerUp.Instantiate(play.World.SceneRoot, whale.Node.Position);
            play.Wait(0.3f);
            Assert.Equal(size, whale.Node.UniformScale);
        }
    }

    static Play Open()
    {
        var play = Play.Open(new WhaleClimbScene());
        play.World.Ruler.PixelWidth = PixelWidth;
        return play;
    }

    /// <summary>Completes the two eye tests, after which the game begins.</summary>
    /// <param name="gatherSeconds">Seconds for which the pictures move apart in the first test.</param>
    /// <param name="separateSeconds">Seconds for which the pictures move apart in the second test.</param>
    internal static Play Begin(float gatherSeconds, float separateSeconds, int seed = 1)
    {
        var world = new World([new("Test", "Test", () => new WhaleClimbScene())], seed: seed);
        world.Load("Test");
        world.Ruler.PixelWidth = PixelWidth;
        var play = new Play(world);
        CompleteTest(play, gatherSeconds);
        CompleteTest(play, separateSeconds);
        return play.Wait(RangeTest.SecondsBeforeGame);
    }

    static void CompleteTest(Play play, float seconds)
    {
        // The pictures already move in the frame of the tap.
        const float firstFrame = 1 / 60f;
        Separate(play).Wait(RangeTest.FusionSeconds + seconds - firstFrame).Tap(play.Get<RangeTest>().ConfirmButton);
    }

    /// <summary>
    /// Taps the button that separates the two pictures. Waits first, because the game ignores a tap right after another one.
    /// </summary>
    internal static Play Separate(Play play) => play.Wait(0.4f).Tap(play.Get<RangeTest>().StartButton);

    /// <summary>Moves the whale step by step until it is below the gap of the next visible floor.</summary>
    static void Steer(Play play, SimulatedChild player)
    {
        var whale = play.Get<jhcccWhale>().Node.Position;
        var nextFloor = play.World.FindAll<jhcccObstacle>()
            .Where(floor => floor.Node.Position.Y > whale.Y - 1.5f && floor.Node.Position.Y < TopOfScreen)
            .MinBy(floor => floor.Node.Position.Y);
        if (!nextFloor) return;

        // The outer ends of the two reefs cancel each other out, so only the two edges of the gap count.
        var gapX = nextFloor.Node.GetAllInChildren<Collider>().Average(reef => reef.Bounds.Min.X + reef.Bounds.Max.X);
        if (MathF.Abs(gapX - whale.X) > 1) player.Tap(gapX < whale.X ? Key.Left : Key.Right);
    }
}
