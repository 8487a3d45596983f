using Whale.Tests.BlindPlayers;
using Whale.Vision.RedBlue;
using Whale.Vision.WhaleClimb;

namespace Whale.Tests.Vision;

public class WhaleClimbTests
{
    /// <summary>Height of the upper edge of the screen above its centre, in world units.</summary>
    const float TopOfScreen = 5;

    /// <summary>The width of a pixel on the display in these tests, in millimetres. A pixel is also a screen point.</summary>
    const float PixelWidth = 0.2f;

    /// <summary>
    /// Text of the button for families without a travel card. With such a card, a parent would measure the display, by comparing the card
    /// with its picture.
    /// </summary>
    const string NoTravelCard = "没有卡";

    /// <summary>How a simulated child plays. <c>./bench --blind-players</c> finds this method by reflection.</summary>
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial()
    {
        var play = Begin(convergeSeconds: 1, divergeSeconds: 1);
        var game = play.Get<jhcccGameManager>();
        return new(play, Act: child => Steer(play, child), Score: () => game.CurrentFloor) { IsOver = () => !game.IsPlaying };
    }

    [Fact]
    public void The_copies_of_the_whale_move_half_as_far_as_was_measured()
    {
        const float convergeSeconds = 5;
        const float divergeSeconds = 2;
        // The eye tests measure in screen points, and the game converts half of each result to world units.
        const float unitsPerPoint = 0.01f;
        const float measuredUnitsPerSecond = RangeTest.Speed * unitsPerPoint;
        const float unitsPerTestSecond = measuredUnitsPerSecond / 2;
        // In the game, the copies move at a quarter of the speed of the tests, but only half as far. So they take twice as long as in the
        // tests: 10 s out and 10 s back for converging eyes, and then 4 s out and 4 s back for diverging eyes.
        const int secondsPerCycle = 28;
        var play = Begin(convergeSeconds, divergeSeconds);
        for (var round = 0; round < 2; round++)
        {
            var copies = play.Get<jhcccWhale>().copies;
            var offsets = new List<float>();
            // The whale hits a floor long before, but its copies keep moving behind the result page.
            for (var second = 0; second <= secondsPerCycle; second++)
            {
                play.Wait(1);
                // The left eye sees only the blue copy. When this copy is on the right, the eyes converge.
                var offset = copies.Blue.Node.LocalPosition.X;
                Assert.Equal(-offset, copies.Red.Node.LocalPosition.X);
                offsets.Add(offset);
            }
            Assert.Equal(convergeSeconds * unitsPerTestSecond, offsets.Max(), tolerance: 0.1f);
            Assert.Equal(-divergeSeconds * unitsPerTestSecond, offsets.Min(), tolerance: 0.1f);
            Assert.True(offsets[5] > 0, "The eyes don't converge first when a round begins.");
            play.Tap("再玩一次");
        }
    }

    [Fact]
    public void The_copies_of_the_whale_separate_equally_far_at_any_size_and_in_any_window()
    {
        var play = Begin(convergeSeconds: 2, divergeSeconds: 1);
        var whale = play.Get<jhcccWhale>();
        var normalDistance = MeasureMaxDistance();

        whale.ApplyPowerUp(2);
        Assert.Equal(normalDistance, MeasureMaxDistance(), tolerance: 0.1f);
        whale.ApplyPowerUp(0.5f);
        Assert.Equal(normalDistance, MeasureMaxDistance(), tolerance: 0.1f);

        play.World.SetWindowSize(new(3840, 2160));
        play.Frames(1);
        Assert.Equal(normalDistance, MeasureMaxDistance(), tolerance: 0.1f);

        play.Until(() => !play.Get<jhcccGameManager>().IsPlaying).Wait(2).Tap("再玩一次");
        Assert.Equal(normalDistance, MeasureMaxDistance(), tolerance: 0.1f);

        // Returns how far the two copies of the whale move apart, in millimetres on the display. They move out and back in both directions
        // within 12 seconds.
        float MeasureMaxDistance()
        {
            var maxDistance = 0f;
            var endTime = play.World.Time.Now + 12;
            while (play.World.Time.Now < endTime)
            {
                var distance = MillimetresX(whale.copies.Blue) - MillimetresX(whale.copies.Red);
                maxDistance = MathF.Max(maxDistance, distance);
                play.Frames(1);
            }
            return maxDistance;
        }

        float MillimetresX(Picture copy)
        {
            var pointsX = play.World.Pointer.ScreenPositionOf(copy.Node).X;
            return pointsX / play.World.Ruler.FromMillimetres(1);
        }
    }

    [Theory]
    // The pictures rest for 1 s. Answers are early until they have moved for half a second. A hasty child answers after 1.4 s, which is too
    // early, double-clicks 0.1 s later, which is ignored, and answers too early once more. The next answer comes after 3 s and counts: the
    // pictures have moved for 2 s at 40 points per second.
    [InlineData(80, 1.4f, 0.1f, 0.4f, 3f)]
    // A child with a squint sees double from the start, and answers each time before the pictures move.
    [InlineData(0, 0.9f, 0.9f, 0.9f)]
    // A child who only wants to play answers each time as soon as the pictures move.
    [InlineData(0, 1.3f, 1.3f, 1.3f)]
    public void Only_the_first_two_early_answers_restart_the_test(float expectedPoints, params float[] secondsBeforeAnswers)
    {
        var play = Open();
        // Each test logs only its result, such as "集合值: 80".
        var results = new List<string>();
        play.World.Log.Written += entry => results.Add(entry.Text);
        for (var test = 1; test <= 2; test++)
        {
            StartEyeTest(play);
            foreach (var seconds in secondsBeforeAnswers) play.Wait(seconds).Tap(play.Get<RangeTest>().ConfirmButton);
            Assert.Equal(test, results.Count);
            var measuredPoints = float.Parse(results[^1].Split(": ")[1]);
            Assert.Equal(expectedPoints, measuredPoints, tolerance: 2f);
        }
        play.Wait(RangeTest.SecondsBeforeGame);
        Assert.True(play.Get<jhcccGameManager>().IsPlaying);

        // If both results are 0, the eye tests are repeated before the next round.
        play.Until(() => !play.Get<jhcccGameManager>().IsPlaying).Wait(2).Tap("再玩一次");
        var areAllAnswersEarly = expectedPoints == 0;
        var areTestsRepeated = play.Texts.Contains("现在检查集合范围");
        Assert.Equal(areAllAnswersEarly, areTestsRepeated);
    }

    [Fact]
    public void Pictures_on_an_unknown_display_separate_little_but_leave_time_to_answer()
    {
        var play = Play.Open(new WhaleClimbScene());
        var test = play.Get<RangeTest>();
        StartEyeTest(play).Tap(NoTravelCard).Wait(4).Tap(test.ConfirmButton);

        // The pictures stop after 1.6 s, and the child can still answer for 2 s.
        StartEyeTest(play).Wait(3.5f);
        Assert.True(test.ConfirmButton.Node.IsActiveInTree);

        play.Tap(test.ConfirmButton).Wait(RangeTest.SecondsBeforeGame - 0.5f);
        Assert.False(play.Get<jhcccGameManager>().IsPlaying, "The game begins before the child can see that the tests are done.");
        play.Wait(0.6f);
        Assert.True(play.Get<jhcccGameManager>().IsPlaying);
    }

    [Fact]
    public void A_child_who_never_answers_sees_the_guide_once_more_and_then_plays()
    {
        // The first test ends when the pictures reach the edges of the screen: after 1 s of rest, and 795 points at 40 points per second.
        const float secondsToEdge = 22;
        // The second test ends after 1 s of rest, 125 points at the same speed, and 2 s in which the child could still answer.
        const float secondsToEndOfDivergence = 7;
        var play = Open();
        StartEyeTest(play).Wait(secondsToEdge);
        Assert.Contains("现在检查集合范围", play.Texts);
        StartEyeTest(play).Wait(secondsToEdge);
        Assert.Contains("现在检查散开范围", play.Texts);
        StartEyeTest(play).Wait(secondsToEndOfDivergence + RangeTest.SecondsBeforeGame);
        Assert.True(play.Get<jhcccGameManager>().IsPlaying);

        var copies = play.Get<jhcccWhale>().copies;
        play.Wait(1);
        Assert.True(copies.Offset > 0, "A child who still saw one picture at the edge of the screen doesn't train to converge.");
        play.Wait(15); // The copies have moved out and back, and now move in the other direction.
        Assert.True(copies.Offset < 0, "A child who still saw one picture at the end of the second test doesn't train to diverge.");

        // Only diverging pictures have a maximum distance.
        copies.Offset = 1000;
        Assert.Equal(1000, copies.Offset);
        copies.Offset = -1000;
        const float pixelsPerUnit = 108; // The window is 1080 pixels and 10 world units high.
        const float maxOffsetPixels = RedBluePair.MaxOffsetMillimetres / PixelWidth;
        Assert.Equal(-maxOffsetPixels / pixelsPerUnit, copies.Offset, tolerance: 0.01f);
    }

    [Fact]
    public void The_first_page_shows_demos_of_the_test_and_the_game_alternately()
    {
        var play = Open();
        Assert.Equal("RangeGuide", NextDemo());
        Assert.Equal("ClimbDemo", NextDemo());
        Assert.Equal("RangeGuide", NextDemo());

        // A child who returns from a test sees its demo again.
        StartEyeTest(play).Wait(1).Tap(Key.Escape);
        Assert.Equal("RangeGuide", NextDemo());

        // Returns the name of the current demo, and waits until it has ended.
        string NextDemo()
        {
            var demo = play.Wait(1).World.FindAll<Demo>().Single(demo => demo.Node.IsActiveInTree);
            play.Wait(1.2f); // A demo lasts 2.2 s.
            return demo.GetType().Name;
        }
    }

    [Fact]
    public void Going_back_from_a_measurement_leads_to_its_own_page()
    {
        var play = Open();
        foreach (var direction in new[] { "集合", "散开" })
        {
            StartEyeTest(play).Wait(1).Tap(Key.Escape);
            Assert.Contains($"现在检查{direction}范围", play.Texts);
            StartEyeTest(play).Wait(2).Tap(play.Get<RangeTest>().ConfirmButton);
        }
        play.Wait(RangeTest.SecondsBeforeGame);
        Assert.True(play.Get<jhcccGameManager>().IsPlaying);
    }

    [Fact]
    public void The_guide_hand_shows_the_gaps_until_the_child_has_found_one_alone()
    {
        var play = Begin(convergeSeconds: 1, divergeSeconds: 1);
        var game = play.Get<jhcccGameManager>();
        var floorsWithHand = new HashSet<int>();
        var follower = new SimulatedChild(play);
        follower.Play(30, () =>
        {
            if (FindHand() is not { } hand) return;
            follower.Tap(hand.Position.X < 0 ? Key.Left : Key.Right); // The hand is on the left or the right button.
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
        var play = Begin(convergeSeconds: 1, divergeSeconds: 1);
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
    public void A_whale_that_stays_in_one_place_doesnt_climb_far(string player) =>
        BlindPlayerList.PlayAndAssertChildWins(game: "WhaleClimb", againstBlindPlayer: player);

    [Fact]
    public void The_effects_of_several_power_ups_on_the_whales_size_dont_add_up()
    {
        var play = Begin(convergeSeconds: 1, divergeSeconds: 1);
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
    /// <param name="convergeSeconds">Seconds for which the pictures move in the first test, in which the eyes converge.</param>
    /// <param name="divergeSeconds">Seconds for which the pictures move in the second test, in which the eyes diverge.</param>
    internal static Play Begin(float convergeSeconds, float divergeSeconds)
    {
        var play = Open();
        CompleteTest(play, convergeSeconds);
        CompleteTest(play, divergeSeconds);
        return play.Wait(RangeTest.SecondsBeforeGame);
    }

    static void CompleteTest(Play play, float seconds)
    {
        // The pictures rest for the FusionSeconds. The frame of the tap already counts.
        const float firstFrame = 1 / 60f;
        StartEyeTest(play).Wait(RangeTest.FusionSeconds + seconds - firstFrame).Tap(play.Get<RangeTest>().ConfirmButton);
    }

    /// <summary>
    /// Taps the button that starts an eye test. The same button starts both tests. Waits first, because the game ignores a tap right after
    /// another one.
    /// </summary>
    internal static Play StartEyeTest(Play play) => play.Wait(0.4f).Tap(play.Get<RangeTest>().StartButton);

    /// <summary>Moves the whale step by step until it is below the gap of the next visible floor.</summary>
    static void Steer(Play play, SimulatedChild player)
    {
        var whale = play.Get<jhcccWhale>().Node.Position;
        var nextFloor = play.World.FindAll<jhcccObstacle>()
            .Where(IsAhead)
            .MinBy(floor => floor.Node.Position.Y);
        if (!nextFloor) return;
        var isBelowGap = MathF.Abs(nextFloor.gapX - whale.X) <= 1;
        if (!isBelowGap) player.Tap(nextFloor.gapX < whale.X ? Key.Left : Key.Right);

        // Whether the whale hasn't passed this floor yet. A whale of normal size can't touch a floor that is 1.5 units below its centre.
        bool IsAhead(jhcccObstacle floor) => floor.Node.Position.Y > whale.Y - 1.5f && floor.Node.Position.Y < TopOfScreen;
    }
}
