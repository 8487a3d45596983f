using Whale.Tests.BlindPlayers;
using Whale.Vision.RedBlue;
using Whale.Vision.WhaleClimb;

namespace Whale.Tests.Vision;

public class WhaleClimbTests
{
    /// <summary>Height of the upper edge of the screen above its centre, in world units.</summary>
    const float TopOfScreen = 5;

    internal GameTrial GameTrial
    {
        get
        {
            var play = Begin(1, 1, Play.Seed + 1);
            var game = play.Get<jhcccGameManager>();
            return new(play, child => Steer(play, child), () => game.CurrentFloor) { IsOver = () => !game.IsPlaying };
        }
    }

    [Fact]
    public void The_halves_of_the_whale_move_half_as_far_as_was_measured()
    {
        var play = Begin(gatherSeconds: 5, separateSeconds: 2);
        for (var round = 0; round < 2; round++)
        {
            var halves = play.Get<jhcccWhale>().halves;
            var (first, farthest, nearest) = (0f, 0f, 0f);
            for (var second = 0; second < 29; second++)
            {
                play.Wait(1);
                // The left eye sees only the blue half. When this half is on the right, the eyes converge.
                var aside = halves.Blue.Node.LocalPosition.X;
                if (second == 5) first = aside;
                Assert.Equal(-aside, halves.Red.Node.LocalPosition.X);
                (farthest, nearest) = (MathF.Max(farthest, aside), MathF.Min(nearest, aside));
            }
            Assert.Equal(1, farthest, 0.1f);
            Assert.Equal(-0.4f, nearest, 0.1f);
            Assert.True(first > 0, "The eyes don't converge first when a round begins.");
            play.Tap("再玩一次");
        }
    }

    [Fact]
    public void The_halves_of_the_whale_separate_equally_far_at_any_size_and_in_any_window()
    {
        var play = Begin(gatherSeconds: 2, separateSeconds: 1);
        var whale = play.Get<jhcccWhale>();
        var before = Farthest();
        foreach (var size in new[] { 2, 0.5f })
        {
            whale.ApplyPowerUp(size);
            Assert.Equal(before, Farthest(), 0.1f);
        }
        play.World.SetWindowSize(new(3840, 2160));
        play.Frames(1);
        Assert.Equal(before, Farthest(), 0.1f);
        play.Until(() => !play.Get<jhcccGameManager>().IsPlaying).Wait(2).Tap("再玩一次");
        Assert.Equal(before, Farthest(), 0.1f);

        // Returns how far the two halves of the whale move apart in the next 12 seconds, in millimetres on the display.
        float Farthest()
        {
            var farthest = 0f;
            for (var end = play.World.Time.Now + 12; play.World.Time.Now < end; play.Frames(1))
                farthest = MathF.Max(farthest, PositionOf(whale.halves.Blue) - PositionOf(whale.halves.Red));
            return farthest;

            float PositionOf(Picture half) => play.World.Pointer.ScreenPositionOf(half.Node).X / play.World.Ruler.FromMillimetres(1);
        }
    }

    [Theory]
    [InlineData(80, 1.4f, 0.1f, 0.4f, 3f)] // A hasty child presses twice too early. The first time is a double click.
    [InlineData(0, 0.9f, 0.9f, 0.9f)] // A child with a squint sees double from the start.
    public void Only_the_third_early_answer_counts(float distance, params float[] waits)
    {
        var play = Play.Open(new WhaleClimbScene());
        play.World.Ruler.PixelWidth = 0.2f;
        var results = new List<string>();
        play.World.Log.Written += entry => results.Add(entry.Text);
        for (var test = 1; test <= 2; test++)
        {
            Separate(play);
            foreach (var wait in waits) play.Wait(wait).Tap(play.Get<RangeTest>().ConfirmButton);
            Assert.Equal(test, results.Count);
            Assert.Equal(distance, float.Parse(results[^1].Split(": ")[1]), 2f);
        }
        play.Wait(RangeTest.Farewell);
        Assert.True(play.Get<jhcccGameManager>().IsPlaying);

        // If both results are 0, the next round begins with the tests.
        play.Until(() => !play.Get<jhcccGameManager>().IsPlaying).Wait(2).Tap("再玩一次");
        Assert.Equal(distance == 0, play.Texts.Contains("现在检查集合范围"));
    }

    [Fact]
    public void Pictures_on_an_unknown_display_separate_little_but_leave_time_to_answer()
    {
        var play = Separate(Play.Open(new WhaleClimbScene())).Tap("没有卡").Wait(4);
        var test = play.Get<RangeTest>();
        Separate(play.Tap(test.ConfirmButton)).Wait(3.5f);
        Assert.True(test.ConfirmButton.Node.IsActiveInTree);
        play.Tap(test.ConfirmButton).Wait(1.5f);
        Assert.False(play.Get<jhcccGameManager>().IsPlaying, "The game begins before the child can see that the tests are done.");
        play.Wait(0.6f);
        Assert.True(play.Get<jhcccGameManager>().IsPlaying);
    }

    [Fact]
    public void A_child_who_never_answers_sees_the_guide_once_more_and_then_plays()
    {
        var play = Play.Open(new WhaleClimbScene());
        play.World.Ruler.PixelWidth = 0.2f;
        Separate(play).Wait(27);
        Assert.Contains("现在检查集合范围", play.Texts);
        Separate(play).Wait(27);
        Assert.Contains("现在检查散开范围", play.Texts);
        Separate(play).Wait(7 + RangeTest.Farewell);
        Assert.True(play.Get<jhcccGameManager>().IsPlaying);
        var halves = play.Get<jhcccWhale>().halves;
        play.Wait(1);
        Assert.True(halves.Offset > 0, "A child who still saw one picture at the edge of the screen doesn't train to converge.");
        play.Wait(15);
        Assert.True(halves.Offset < 0, "A child who still saw one picture at the end of the second test doesn't train to diverge.");
        halves.Offset = 1000;
        Assert.Equal(1000, halves.Offset);
        halves.Offset = -1000;
        Assert.Equal(-EyePair.Farthest / 0.2f / 108, halves.Offset, 0.01f); // A pixel is 0.2 mm wide, and a world unit is 108 pixels.
    }

    [Fact]
    public void The_first_page_shows_demos_of_the_test_and_the_game_alternately()
    {
        var play = Play.Open(new WhaleClimbScene());
        play.World.Ruler.PixelWidth = 0.2f;
        var shown = new List<string>();
        for (var round = 0; round < 4; round++)
        {
            if (round == 3) Separate(play).Wait(1).Tap(Key.Escape);
            shown.Add(play.Wait(1).World.FindAll<Demo>().Single(demo => demo.Node.IsActiveInTree).GetType().Name);
            play.Wait(1.2f);
        }
        Assert.Equal(["RangeGuide", "ClimbDemo", "RangeGuide", "RangeGuide"], shown);
    }

    [Fact]
    public void Going_back_from_a_measurement_leads_to_its_own_page()
    {
        var play = Play.Open(new WhaleClimbScene());
        play.World.Ruler.PixelWidth = 0.2f;
        foreach (var page in new[] { "集合", "散开" })
        {
            Separate(play).Wait(1).Tap(Key.Escape);
            Assert.Contains($"现在检查{page}范围", play.Texts);
            Separate(play).Wait(2).Tap(play.Get<RangeTest>().ConfirmButton);
        }
        play.Wait(RangeTest.Farewell);
        Assert.True(play.Get<jhcccGameManager>().IsPlaying);
    }

    [Fact]
    public void The_guide_hand_shows_the_gaps_until_the_child_has_found_one_alone()
    {
        var play = Begin(1, 1);
        var game = play.Get<jhcccGameManager>();
        var (follower, floorsWithHand) = (new SimulatedChild(play), new HashSet<int>());
        follower.Play(30, () =>
        {
            if (FindHand() is not { } hand) return;
            follower.Tap(hand.Position.X < 0 ? Key.Left : Key.Right);
            floorsWithHand.Add(game.CurrentFloor);
        });
        Assert.True(game.CurrentFloor > 3 && floorsWithHand.Count > 1, $"A child who follows the guide hand reached floor {game.CurrentFloor}, and saw the hand on {floorsWithHand.Count} floors.");

        var child = new SimulatedChild(play);
        child.Play(30, () => Steer(play, child));
        Assert.Equal((true, null), (game.IsPlaying, FindHand()));

        Node? FindHand() => game.gamePanel.Children.FirstOrDefault(node => node.Name == "Hand");
    }

    [Fact]
    public void The_first_collision_ends_the_climb_and_the_next_one_starts_from_below()
    {
        var play = Begin(1, 1);
        var game = play.Get<jhcccGameManager>();
        for (var seconds = 0; game.IsPlaying && seconds < 100; seconds++) play.Wait(1);
        Assert.Contains($"游戏结束!\n到达层数: {game.CurrentFloor}F", play.Wait(2).Texts);
        play.Tap("再玩一次").Wait(3);
        Assert.Equal((true, 0, 1), (game.IsPlaying, game.CurrentFloor, play.World.FindAll<jhcccObstacle>().Count));
    }

    [Theory]
    [InlineData("nothing")]
    [InlineData("Right held")]
    public void A_whale_that_stays_in_one_place_doesnt_climb_far(string player) => Assert.True(BlindPlayerList.IsBeaten(player, "WhaleClimb"));

    [Fact]
    public void The_effects_of_several_power_ups_on_the_whales_size_dont_add_up()
    {
        var play = Begin(1, 1);
        var (whale, spawner) = (play.Get<jhcccWhale>(), play.Get<jhcccObstacleSpawner>());
        foreach (var (template, size) in new[] { (spawner.powerUpBigTemplate, 2), (spawner.powerUpBigTemplate, 2), (spawner.powerUpSmallTemplate, 0.5f) })
        {
            template.Instantiate(play.World.SceneRoot, whale.Node.Position);
            play.Wait(0.3f);
            Assert.Equal(size, whale.Node.UniformScale);
        }
    }

    /// <summary>Completes the two eye tests, after which the game begins.</summary>
    /// <param name="gatherSeconds">Seconds for which the pictures move apart in the first test.</param>
    /// <param name="separateSeconds">Seconds for which the pictures move apart in the second test.</param>
    internal static Play Begin(float gatherSeconds, float separateSeconds, int seed = 1)
    {
        var world = new World([new("Test", "Test", () => new WhaleClimbScene())], seed: seed);
        world.Load("Test");
        var play = new Play(world);
        world.Ruler.PixelWidth = 0.2f;
        foreach (var seconds in new[] { gatherSeconds, separateSeconds })
            Separate(play).Wait(RangeTest.Together + seconds - 1 / 60f).Tap(play.Get<RangeTest>().ConfirmButton);
        return play.Wait(RangeTest.Farewell);
    }

    /// <summary>
    /// Taps the button that separates the two pictures. Waits first, because the game ignores a tap right after another one.
    /// </summary>
    internal static Play Separate(Play play) => play.Wait(0.4f).Tap(play.Get<RangeTest>().StartButton);

    /// <summary>Moves the whale step by step until it is below the gap of the next visible floor.</summary>
    static void Steer(Play play, SimulatedChild player)
    {
        var whale = play.Get<jhcccWhale>().Node.Position;
        var floor = play.World.FindAll<jhcccObstacle>().Where(floor => floor.Node.Position.Y > whale.Y - 1.5f && floor.Node.Position.Y < TopOfScreen)
            .MinBy(floor => floor.Node.Position.Y);
        if (!floor) return;
        var gap = floor.Node.GetAllInChildren<Collider>().Average(reef => reef.Bounds.Min.X + reef.Bounds.Max.X);
        if (MathF.Abs(gap - whale.X) > 1) player.Tap(gap < whale.X ? Key.Left : Key.Right);
    }
}
