using Whale.Runners.HillBike;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class HillBikeTests
{
    readonly Play play = Play.Open(new HillBikeScene());

    /// <summary>Time at which the simulated child presses the pedal again after a warning.</summary>
    double pressAgainTime;

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: HoldUntilWarned, Score: () => play.Get<phScoreTracker>().maxPassedDistance)
    {
        IsOver = () => !play.Get<phGameManager>().IsPlaying,
        Seconds = 300,
    };

    Node Bike => play.Get("Bike");

    /// <summary>Angle of the bike from -180 to 180 degrees. It is positive if the bike tips backwards.</summary>
    float Lean => Bike.LocalAngle > 180 ? Bike.LocalAngle - 360 : Bike.LocalAngle;

    /// <summary>The distance that the child sees on the screen.</summary>
    string Distance => play.Get<phScoreTracker>().distanceText.Text;

    [Fact]
    public void Letting_go_when_the_bike_rears_up_keeps_it_riding()
    {
        const int looks = 600; // every fourth frame, for 40 seconds
        play.Tap("开始");
        for (var look = 0; look < looks; look++)
        {
            play.Hold(Key.Right, Lean < 45);
            play.Hold(Key.Left, Lean > 45);
            play.Frames(4);
        }
        Assert.InRange(int.Parse(Distance), 300, 800);

        var ground = play.Get<Ground>();
        var groundAhead = ground.Points[^1].X - Bike.Position2D.X;
        Assert.True(groundAhead > 50);
        // Only the ground near the bike has colliders.
        Assert.InRange(ground.Node.GetAllInChildren<EdgeCollider>().Count, 3, 12);
    }

    [Fact]
    public void A_child_who_holds_what_the_guide_hand_shows_starts_riding()
    {
        play.Tap("开始").Until(() => play.World.Find<GuideHand>() != null);
        play.Down(play.Get<GuideHand>().Target).Wait(3);
        Assert.InRange(int.Parse(Distance), 5, 50);
    }

    [Fact]
    public void A_child_who_reacts_to_the_warning_rides_much_further_than_blind_taps()
    {
        var usual = MeanRide(SimulatedChild.Delay);
        var quick = MeanRide(SimulatedChild.GoodDelay);
        var blind = MeanRide(delay: null);
        Assert.InRange(usual.Seconds, 40, 301);
        Assert.True(quick.Distance > usual.Distance);
        Assert.InRange(blind.Distance, 0, 30);
    }

    /// <summary>Returns the mean duration and distance of several rides.</summary>
    /// <param name="delay">Seconds until the child reacts, or null for a player who taps the pedal without looking.</param>
    static (float Seconds, float Distance) MeanRide(float? delay)
    {
        const int rides = 5;
        var seconds = 0f;
        var distance = 0f;
        for (var seed = 1; seed <= rides; seed++)
        {
            // Another instance of this class opens another game, here with its own seed.
            var trial = Play.WithSeed(seed, () => new HillBikeTests().StartTrial());
            var child = new SimulatedChild(trial.Play, seed, delay ?? 0);
            var score = trial.Run(child, Act); // in this game, the distance
            distance += score / rides;
            seconds += (float)trial.Play.World.Time.Now / rides;

            void Act()
            {
                if (delay == null) child.Hammer(Key.Right);
                else trial.Act(child);
            }
        }
        return (seconds, distance);
    }

    /// <summary>Holds the pedal, and releases it for a second after each warning.</summary>
    void HoldUntilWarned(SimulatedChild child)
    {
        if (play.Texts.Contains("松手！")) pressAgainTime = play.World.Time.Now + 1;
        if (play.World.Time.Now > pressAgainTime) child.Hold(Key.Right); // until the next call of this method
    }

    [Fact]
    public void Braking_in_a_rhythm_doesnt_get_far() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "HillBike", againstBlindPlayer: "Right held, Left every 0.5 s");

    [Fact]
    public void A_child_who_never_lets_go_is_warned_and_falls_on_the_first_hills()
    {
        const int maxLooks = 200; // for 20 seconds
        play.Tap("开始");
        play.World.Input.Press(Key.Right);
        var wasWarned = false;
        for (var look = 0; look < maxLooks && !play.Texts.Contains("摔倒啦！"); look++)
        {
            // "Forward" at the same time would contradict the warning.
            var isWarned = play.Texts.Contains("松手！");
            Assert.False(isWarned && play.Texts.Contains("前进"));
            wasWarned |= isWarned;
            play.Wait(0.1f);
        }
        Assert.True(wasWarned);
        Assert.Contains("摔倒啦！", play.Texts);
        Assert.InRange(play.Get<phScoreTracker>().maxPassedDistance, 50, 150);
    }

    [Fact]
    public void The_bike_rolls_to_a_stop_and_brakes_shorten_its_way()
    {
        var braking = StoppingDistance(brake: Key.Left);
        var rolling = StoppingDistance(brake: null);
        Assert.True(braking < rolling * 0.8f);
    }

    /// <summary>Returns how far the bike goes on after the child has released the pedal.</summary>
    static float StoppingDistance(Key? brake)
    {
        var play = Play.Open(new HillBikeScene()).Tap("开始");
        var bike = play.Get("Bike");
        play.World.Input.Press(Key.Right);
        play.Wait(3);
        play.World.Input.Release(Key.Right);
        if (brake is { } key) play.World.Input.Press(key);
        var startX = bike.Position2D.X;
        play.Wait(2.5f);
        return bike.Position2D.X - startX;
    }

    [Fact]
    public void A_fall_ends_the_ride_and_the_next_one_starts_at_the_same_position()
    {
        play.Tap("开始").Wait(1);
        var firstPositions = PositionsOfParts();
        for (var ride = 0; ride < 2; ride++)
        {
            Fall();
            Assert.Contains("最终距离: 30", play.Texts);

            play.Tap("再玩一次");
            Assert.Equal("0", Distance);
            play.Wait(1);
            var distances = firstPositions.Zip(PositionsOfParts(), Vector2.Distance);
            Assert.All(distances, distance => Assert.Equal(0, distance, 0.05f));
        }
    }

    List<Vector2> PositionsOfParts() => [Bike.Position2D, .. Bike.Children.Select(part => part.LocalPosition2D)];

    [Fact]
    public void The_back_key_ends_the_ride_and_then_leads_to_the_first_page()
    {
        play.Tap("开始").Wait(1);
        Fall();
        // On the result page, the back key leads to the first page. The next ride starts with the bike upright.
        play.Tap(Key.Escape).Tap("开始").Wait(1);
        Assert.Equal(0, Lean, 5f);

        play.Tap(Key.Escape);
        Assert.Contains("最终距离: 0", play.Texts);
        play.Tap(Key.Escape);
        Assert.Contains("开始", play.Texts);
    }

    /// <summary>Turns the bike upside down in the air, 30 units from the start, and lets it fall.</summary>
    void Fall()
    {
        Bike.Position2D = new(30, 3);
        Bike.LocalAngle = 180;
        play.Wait(1);
    }

    /// <param name="randomNumber">From 0 to 1. The same number leads to another kind of ground farther on.</param>
    [Theory]
    [InlineData(50, 0.59f, TerrainVariationType.Normal)]
    [InlineData(50, 0.6f, TerrainVariationType.Hill)]
    [InlineData(399, 0.85f, TerrainVariationType.Flat)]
    [InlineData(400, 0.85f, TerrainVariationType.Jump)]
    [InlineData(999, 0.45f, TerrainVariationType.Normal)]
    [InlineData(1000, 0.45f, TerrainVariationType.Hill)]
    [InlineData(1000, 0.9f, TerrainVariationType.Flat)]
    public void The_ground_gets_more_hills_and_ramps_with_distance(float distance, float randomNumber, TerrainVariationType variation) =>
        Assert.Equal(variation, phTerrainGenerator.VariationAt(distance, randomNumber));
}
