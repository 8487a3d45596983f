using Whale.Runners.HillBike;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class HillBikeTests
{
    readonly Play play = Play.Open(new HillBikeScene()).Tap("开始");

    /// <summary>Time at which the simulated child presses the pedal again after a warning.</summary>
    double pressAgainTime;

    Node Bike => play.Get("Bike");

    /// <summary>Angle of the bike from -180 to 180 degrees. It is positive if the bike tips backwards.</summary>
    float Lean => Bike.LocalAngle > 180 ? Bike.LocalAngle - 360 : Bike.LocalAngle;

    /// <summary>The distance that the child sees on the screen.</summary>
    string Distance => play.Get<phScoreTracker>().distanceText.Text;

    /// <summary>Whether the screen tells the child to release the pedal.</summary>
    bool IsWarned => play.Texts.Contains("松手！");

    [Fact]
    public void Letting_go_when_the_bike_rears_up_keeps_it_riding()
    {
        RideCarefully(seconds: 40);
        Assert.InRange(int.Parse(Distance), 300, 800);
    }

    [Fact]
    public void The_ground_continues_far_ahead_but_only_the_near_part_has_colliders()
    {
        RideCarefully(seconds: 40);
        var ground = play.Get<Ground>();
        var groundAhead = ground.Points[^1].X - Bike.Position2D.X;
        Assert.True(groundAhead > 50);
        var colliders = ground.Node.GetAllInChildren<EdgeCollider>();
        Assert.InRange(colliders.Count, 3, 12);
    }

    /// <summary>Holds the pedal, but brakes while the bike rears up.</summary>
    void RideCarefully(float seconds)
    {
        const int framesPerLook = 4;
        var looks = seconds * play.UpdateRate / framesPerLook;
        for (var look = 0; look < looks; look++)
        {
            play.Hold(Key.Right, Lean < 45);
            play.Hold(Key.Left, Lean > 45);
            play.Frames(framesPerLook);
        }
    }

    [Fact]
    public void A_child_who_holds_what_the_guide_hand_shows_starts_riding()
    {
        play.Until(() => play.World.Find<GuideHand>() != null);
        var pedal = play.Get<GuideHand>().Target;
        play.Down(pedal).Wait(3);
        Assert.InRange(int.Parse(Distance), 5, 50);
    }

    [Fact]
    public void Each_short_tap_on_the_pedal_moves_the_bike()
    {
        play.Wait(1);
        var pedal = play.Get<phWheelsController>().forwardButton;
        for (var tap = 1; tap <= 5; tap++)
        {
            var startX = Bike.Position2D.X;
            play.Down(pedal).Wait(0.45f).Up().Wait(0.55f);
            Assert.InRange(Bike.Position2D.X - startX, 0.3f, 2);
        }
    }

    [Fact]
    public void A_child_who_reacts_to_the_warning_rides_much_further_than_blind_taps()
    {
        var usual = MeanRide(SimulatedChild.Delay, (trial, child) => trial.Act(child));
        Assert.InRange(usual.Seconds, 40, 301); // A trial ends after 300 s.

        var quick = MeanRide(SimulatedChild.GoodDelay, (trial, child) => trial.Act(child));
        // Both children ride for almost five minutes, so chance decides which of them gets a little further.
        Assert.True(quick.Distance > usual.Distance * 0.9f);

        var blind = MeanRide(delay: 0, (_, child) => child.Hammer(Key.Right));
        Assert.InRange(blind.Distance, 0, 100);
    }

    /// <summary>Returns the mean duration and distance of several rides.</summary>
    /// <param name="delay">Seconds until the child reacts.</param>
    static (float Seconds, float Distance) MeanRide(float delay, Action<GameTrial, SimulatedChild> act)
    {
        const int rides = 5;
        var totalSeconds = 0f;
        var totalDistance = 0f;
        for (var seed = 1; seed <= rides; seed++)
        {
            // Another instance of this class opens another game, here with its own seed.
            var trial = Play.WithSeed(seed, () => new HillBikeTests().StartTrial());
            var child = new SimulatedChild(trial.Play, seed, delay);
            var distance = trial.Run(child, () => act(trial, child));
            totalDistance += distance;
            totalSeconds += (float)trial.Play.World.Time.Now;
        }
        return (totalSeconds / rides, totalDistance / rides);
    }

    [Fact]
    public void Braking_in_a_rhythm_doesnt_get_far() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "HillBike", againstBlindPlayer: "Right held, Left every 0.5 s");

    [Fact]
    public void A_child_who_never_lets_go_is_warned_and_falls_on_the_first_hills()
    {
        var wasWarned = false;
        play.Hold(Key.Right, isHeld: true);
        play.Until(() => play.Texts.Contains("摔倒啦！"), act: WatchWarning);
        Assert.True(wasWarned);
        Assert.InRange(play.World.Time.Now, 0, 20);
        Assert.InRange(play.Get<phScoreTracker>().maxPassedDistance, 50, 150);

        void WatchWarning()
        {
            if (IsWarned)
            {
                wasWarned = true;
                Assert.DoesNotContain("前进", play.Texts); // "Forward" would contradict the warning.
            }
            play.Wait(0.1f);
        }
    }

    [Fact]
    public void The_bike_rolls_to_a_stop_and_brakes_shorten_its_way()
    {
        var braking = StoppingDistance(isBraking: true);
        var rolling = StoppingDistance(isBraking: false);
        Assert.True(braking < rolling * 0.8f);
    }

    /// <summary>Returns how far the bike goes on after the child has released the pedal.</summary>
    static float StoppingDistance(bool isBraking)
    {
        var play = Play.Open(new HillBikeScene()).Tap("开始");
        play.Hold(Key.Right, isHeld: true);
        play.Wait(2); // The bike is still on the level part of the ground.
        play.Hold(Key.Right, isHeld: false);

        var bike = play.Get("Bike");
        var startX = bike.Position2D.X;
        play.Hold(Key.Left, isBraking);
        play.Wait(2.5f);
        return bike.Position2D.X - startX;
    }

    [Fact]
    public void A_fall_ends_the_ride_and_the_next_one_starts_at_the_same_position()
    {
        play.Wait(1);
        var firstPositions = PositionsOfParts();
        for (var ride = 0; ride < 2; ride++)
        {
            Fall();
            play.Wait(1.5f); // until the result page has opened
            Assert.Contains("最终距离: 30", play.Texts);

            play.Tap("再玩一次");
            Assert.Equal("0", Distance);
            play.Wait(1);
            var distances = firstPositions.Zip(PositionsOfParts(), Vector2.Distance);
            Assert.All(distances, distance => Assert.Equal(0, distance, tolerance: 0.05f));
        }
    }

    /// <summary>Returns the position of the bike, and the positions of its parts relative to the bike.</summary>
    List<Vector2> PositionsOfParts() => [Bike.Position2D, .. Bike.Children.Select(part => part.LocalPosition2D)];

    [Fact]
    public void The_back_key_ends_the_ride_and_then_leads_to_the_first_page()
    {
        play.Wait(1);
        play.Tap(Key.Escape);
        Assert.Contains("最终距离: 0", play.Texts);
        play.Tap(Key.Escape);
        Assert.Contains("开始", play.Texts);
    }

    [Fact]
    public void After_a_fall_and_the_back_key_the_bike_is_upright_again()
    {
        play.Wait(1);
        Fall();
        play.Tap(Key.Escape); // opens the result
        play.Tap(Key.Escape);
        play.Tap("开始").Wait(1);
        Assert.Equal(0, Lean, tolerance: 5f);
    }

    /// <summary>Turns the bike upside down in the air, 30 units from the start, and lets it fall.</summary>
    void Fall()
    {
        Bike.Position2D = new(30, 3);
        Bike.LocalAngle = 180;
        play.Wait(1);
    }

    /// <param name="distance">At 400 and at 1000 units, the chances of the kinds of ground change.</param>
    /// <param name="randomNumber">Number from 0 to 1 that chooses the kind of ground.</param>
    [Theory]
    [InlineData(50, 0.59f, TerrainVariationType.Normal)]
    [InlineData(50, 0.6f, TerrainVariationType.Hill)]
    [InlineData(399, 0.85f, TerrainVariationType.Flat)]
    [InlineData(400, 0.85f, TerrainVariationType.Jump)]
    [InlineData(999, 0.45f, TerrainVariationType.Normal)]
    [InlineData(1000, 0.45f, TerrainVariationType.Hill)]
    [InlineData(1000, 0.9f, TerrainVariationType.Flat)]
    public void The_ground_gets_more_hills_and_ramps_with_distance(float distance, float randomNumber, TerrainVariationType expected)
    {
        var variation = phTerrainGenerator.VariationAt(distance, randomNumber);
        Assert.Equal(expected, variation);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: HoldUntilWarned, Score: () => play.Get<phScoreTracker>().maxPassedDistance)
    {
        IsOver = () => !play.Get<phGameManager>().IsPlaying,
        Seconds = 300,
    };

    /// <summary>Holds the pedal, and releases it for a second after each warning.</summary>
    void HoldUntilWarned(SimulatedChild child)
    {
        var now = play.World.Time.Now;
        if (IsWarned) pressAgainTime = now + 1;
        if (now > pressAgainTime) child.Hold(Key.Right);
    }
}
