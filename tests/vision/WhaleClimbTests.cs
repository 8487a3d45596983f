using Whale.Tests.BlindPlayers;
using Whale.Vision.RedBlue;
using Whale.Vision.WhaleClimb;

namespace Whale.Tests.Vision;

/// <summary>
/// Tests the game in which a whale swims up through gaps in sinking floors. Each eye sees its own copy of the whale. The eye tests before
/// the game have <see cref="RangeTestTests"/> of their own.
/// </summary>
public class WhaleClimbTests
{
    readonly Play play = Calibration.OpenMeasured(new WhaleClimbScene());
    readonly WhaleClimbPlayer player;

    public WhaleClimbTests() => player = new(play);

    jhcccGameManager Game => play.Get<jhcccGameManager>();
    jhcccWhale Whale => play.Get<jhcccWhale>();
    GuideHand? Hand => play.World.Find<GuideHand>();

    [Fact]
    public void The_copies_of_the_whale_move_half_as_far_as_the_pictures_in_the_eye_tests()
    {
        // In the eye tests, the pictures move 200 points and 80 points. A hundred points become one unit in the game.
        play.CompleteEyeTests(convergeSeconds: 5, divergeSeconds: 2);
        const float maxConvergence = 1;
        const float maxDivergence = 0.4f;

        for (var round = 1; round <= 2; round++)
        {
            var offsets = RecordOffsets();
            Assert.Equal(maxConvergence, offsets.Max(), tolerance: 0.1f);
            Assert.Equal(-maxDivergence, offsets.Min(), tolerance: 0.1f);
            Assert.True(offsets[0] > 0, "The eyes don't converge first when a round begins.");
            play.Tap("再玩一次");
        }
    }

    /// <summary>
    /// Records once per second how far the copies of the whale are from its middle, until they have moved to both sides and back. Offsets
    /// are positive while the eyes converge, and negative while they diverge.
    /// </summary>
    List<float> RecordOffsets()
    {
        var copies = Whale.copies;
        var offsets = new List<float>();
        // The whale soon hits a floor, but its copies keep moving behind the result page.
        for (var second = 0; second < 29; second++)
        {
            play.Wait(1);
            // The left eye sees only the blue copy. When this copy is on the right, the eyes converge.
            var offset = copies.Blue.Node.LocalPosition.X;
            Assert.Equal(-offset, copies.Red.Node.LocalPosition.X);
            offsets.Add(offset);
        }
        return offsets;
    }

    [Fact]
    public void The_copies_of_a_whale_separate_equally_far_at_any_size()
    {
        play.CompleteEyeTests(convergeSeconds: 2, divergeSeconds: 1);
        var normalDistance = MeasureMaxDistance();
        Whale.ApplyPowerUp(2);
        Assert.Equal(normalDistance, MeasureMaxDistance(), tolerance: 0.1f);
        Whale.ApplyPowerUp(0.5f);
        Assert.Equal(normalDistance, MeasureMaxDistance(), tolerance: 0.1f);
    }

    [Fact]
    public void The_copies_of_the_whale_separate_equally_far_in_any_window()
    {
        play.CompleteEyeTests(convergeSeconds: 2, divergeSeconds: 1);
        var normalDistance = MeasureMaxDistance();
        play.World.SetWindowSize(new(3840, 2160));
        play.Frames(1);
        Assert.Equal(normalDistance, MeasureMaxDistance(), tolerance: 0.1f);

        // The next round begins in the larger window.
        play.Until(() => !Game.IsPlaying).Wait(2).Tap("再玩一次");
        Assert.Equal(normalDistance, MeasureMaxDistance(), tolerance: 0.1f);
    }

    /// <summary>Returns how far the two copies of the whale move apart, in millimetres on the display.</summary>
    float MeasureMaxDistance()
    {
        const int secondsToBothSidesAndBack = 12;
        var maxDistance = 0f;
        for (var frame = 0; frame < secondsToBothSidesAndBack * play.UpdateRate; frame++)
        {
            var distance = MillimetresX(Whale.copies.Blue) - MillimetresX(Whale.copies.Red);
            maxDistance = MathF.Max(maxDistance, distance);
            play.Frames(1);
        }
        return maxDistance;
    }

    float MillimetresX(Picture copy)
    {
        var pointsX = play.World.Viewport.ScreenPositionOf(copy.Node).X;
        var pointsPerMillimetre = play.World.Ruler.FromMillimetres(1);
        return pointsX / pointsPerMillimetre;
    }

    [Fact]
    public void Only_diverging_copies_of_the_whale_have_a_maximum_distance()
    {
        const float farAway = 1000;
        play.CompleteEyeTests();
        Whale.copies.Offset = farAway;
        Assert.Equal(farAway, Whale.copies.Offset);

        const float pixelsPerUnit = 108; // The window is 1080 pixels and 10 units high.
        const float maxOffsetPixels = RedBluePair.MaxOffsetMillimetres / Calibration.PixelWidth;
        Whale.copies.Offset = -farAway;
        Assert.Equal(-maxOffsetPixels / pixelsPerUnit, Whale.copies.Offset, tolerance: 0.01f);
    }

    [Fact]
    public void A_child_who_follows_the_guide_hand_finds_the_gaps()
    {
        play.CompleteEyeTests();
        var floorsWithHand = new HashSet<int>();
        var child = new SimulatedChild(play);
        // The hand appears only when the child has to steer. If the next gaps are already above the whale, this takes several floors.
        child.Play(120, FollowAndCount, until: () => Game.CurrentFloor > 3 && floorsWithHand.Count > 1);
        Assert.True(Game.CurrentFloor > 3, $"A child who follows the guide hand reaches only floor {Game.CurrentFloor}.");
        Assert.True(floorsWithHand.Count > 1, $"The guide hand appears on {floorsWithHand.Count} floors.");

        void FollowAndCount()
        {
            if (Hand) floorsWithHand.Add(Game.CurrentFloor);
            FollowHand(child);
        }
    }

    [Fact]
    public void A_child_who_has_learnt_from_the_guide_hand_climbs_on_without_it()
    {
        play.CompleteEyeTests();
        var child = new SimulatedChild(play);
        child.Play(20, () => FollowHand(child));
        child.Play(60, () => player.SteerToNextGap(child));
        Assert.True(Game.IsPlaying);
        // If the child hasn't had to steer for some seconds, the hand may be back until the next tap.
        child.Play(2, () => player.SteerToNextGap(child), until: () => !Hand);
        Assert.Null(Hand);
    }

    /// <summary>Such a child has time for only two steps between seeing a floor and reaching it.</summary>
    [Fact]
    public void The_youngest_children_reach_every_gap()
    {
        play.CompleteEyeTests();
        var slowestReaction = SimulatedChild.Slow(play).Reaction;
        var child = new SimulatedChild(play, delay: slowestReaction);
        child.Play(300, () => player.SteerToNextGap(child), until: () => !Game.IsPlaying);
        Assert.True(Game.IsPlaying, $"The whale hits floor {Game.CurrentFloor + 1}.");
    }

    /// <summary>Presses the button at which the guide hand points.</summary>
    void FollowHand(SimulatedChild child)
    {
        if (Hand) child.Tap(Hand.Target == Game.left.Node ? Key.Left : Key.Right);
    }

    [Fact]
    public void The_first_collision_ends_the_climb_and_the_next_one_starts_from_below()
    {
        play.CompleteEyeTests();
        play.Until(() => !Game.IsPlaying).Wait(2);
        Assert.Contains($"游戏结束!\n到达层数: {Game.CurrentFloor}F", play.Texts);

        play.Tap("再玩一次").Wait(3);
        Assert.True(Game.IsPlaying);
        Assert.Equal(0, Game.CurrentFloor);
        Assert.Single(play.World.FindAll<jhcccObstacle>());
    }

    [Fact]
    public void A_thumb_that_stays_on_one_arrow_doesnt_turn_the_whale_back_while_the_other_arrow_is_held()
    {
        const int leftThumb = 1;
        const int rightThumb = 2;
        play.CompleteEyeTests();
        play.Touch(leftThumb, Game.left).Wait(1);
        var startX = Whale.Node.Position.X;
        play.Touch(rightThumb, Game.right).Wait(1.4f);
        var distanceToTheRight = Whale.Node.Position.X - startX;
        Assert.True(distanceToTheRight > Whale.moveDistance, "The whale has made no more than one step.");
    }

    [Theory]
    [InlineData("nothing")]
    [InlineData("Right held")] // The whale stays at the right edge.
    public void A_whale_that_stays_in_one_place_doesnt_climb_far(string blindPlayer) =>
        BlindPlayerList.PlayAndAssertChildWins(game: "WhaleClimb", againstBlindPlayer: blindPlayer);

    [Fact]
    public void The_effects_of_several_power_ups_on_the_whales_size_dont_add_up()
    {
        play.CompleteEyeTests();
        var spawner = play.Get<jhcccObstacleSpawner>();
        Catch(spawner.powerUpBigTemplate);
        Assert.Equal(2, Whale.Node.UniformScale);
        Catch(spawner.powerUpBigTemplate);
        Assert.Equal(2, Whale.Node.UniformScale);
        Catch(spawner.powerUpSmallTemplate);
        Assert.Equal(0.5f, Whale.Node.UniformScale);

        void Catch(Template powerUp)
        {
            powerUp.Instantiate(play.World.SceneRoot, Whale.Node.Position);
            play.Wait(0.3f);
        }
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.CompleteEyeTests(), Act: player.SteerToNextGap, Score: () => Game.CurrentFloor)
    {
        IsOver = () => !Game.IsPlaying,
    };
}
