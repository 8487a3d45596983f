using Whale.Runners.HillBike;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class HillBikeTests
{
    readonly Play play = Play.Open(new HillBikeScene());

    Node Bike => play.Get("Bike");
    float Lean => Bike.LocalAngle > 180 ? Bike.LocalAngle - 360 : Bike.LocalAngle;
    string Distance => play.Get<phScoreTracker>().distanceText.Text;

    internal GameTrial GameTrial => new(play.Tap("开始"), HoldUntilCalled, () => play.Get<phScoreTracker>().maxPassedDistance)
    {
        IsOver = () => !play.Get<phGameManager>().IsPlaying,
        Seconds = 300,
    };

    double calm;

    [Fact]
    public void Letting_go_when_the_bike_rears_up_keeps_it_riding()
    {
        play.Tap("开始");
        var ground = play.Get<Ground>();
        for (var i = 0; i < 600; i++)
        {
            play.Hold(Key.Right, Lean < 45);
            play.Hold(Key.Left, Lean > 45);
            play.Frames(4);
        }
        Assert.InRange(int.Parse(Distance), 300, 800);
        Assert.True(ground.Points[^1].X > Bike.Position2D.X + 50);
        Assert.InRange(ground.Node.GetAllInChildren<EdgeCollider>().Count, 3, 12);
    }

    [Fact]
    public void A_child_who_holds_what_the_guide_hand_shows_starts_riding()
    {
        play.Tap("开始").Until(() => play.World.Find<GuideHand>() is { });
        play.Down(play.Get<GuideHand>().Target).Wait(3);
        Assert.InRange(int.Parse(Distance), 5, 50);
    }

    [Fact]
    public void A_child_who_reacts_to_the_warning_rides_much_further_than_blind_taps()
    {
        Assert.InRange(Ride(SimulatedChild.Delay).Seconds, 40, 301);
        Assert.True(Ride(SimulatedChild.GoodDelay).Distance > Ride(SimulatedChild.Delay).Distance);
        Assert.InRange(Ride(delay: 0).Distance, 0, 30);

        static (float Seconds, float Distance) Ride(float delay)
        {
            const int rides = 5;
            var (seconds, distance) = (0f, 0f);
            for (var seed = 1; seed <= rides; seed++)
            {
                var trial = Play.WithSeed(seed, () => new HillBikeTests().GameTrial);
                var child = new SimulatedChild(trial.Play, seed, delay);
                distance += trial.Run(child, () =>
                {
                    if (delay == 0) child.Hammer(Key.Right);
                    else trial.Act(child);
                }) / rides;
                seconds += (float)trial.Play.World.Time.Now / rides;
            }
            return (seconds, distance);
        }
    }

    [Fact]
    public void Braking_in_a_rhythm_doesnt_get_far() => Assert.True(BlindPlayerList.IsBeaten("Right held, Left every 0.5 s", "HillBike"));

    [Fact]
    public void A_child_who_never_lets_go_is_warned_and_falls_on_the_first_hills()
    {
        play.Tap("开始");
        play.World.Input.Press(Key.Right);
        var isWarned = false;
        for (var i = 0; i < 200 && !play.Texts.Contains("摔倒啦！"); i++)
        {
            var isCalled = play.Texts.Contains("松手！");
            isWarned |= isCalled;
            Assert.False(isCalled && play.Texts.Contains("前进"));
            play.Wait(0.1f);
        }
        Assert.True(isWarned);
        Assert.Contains("摔倒啦！", play.Texts);
        Assert.InRange(play.Get<phScoreTracker>().maxPassedDistance, 50, 150);
    }

    [Fact]
    public void The_bike_rolls_to_a_stop_and_brakes_shorten_its_way()
    {
        Assert.True(DistanceAfterRide(Key.Left) < DistanceAfterRide(null) * 0.8f);

        float DistanceAfterRide(Key? brake)
        {
            var play = Play.Open(new HillBikeScene()).Tap("开始");
            play.World.Input.Press(Key.Right);
            play.Wait(3);
            play.World.Input.Release(Key.Right);
            if (brake is { } key) play.World.Input.Press(key);
            var from = play.Get("Bike").Position2D.X;
            return play.Wait(2.5f).Get("Bike").Position2D.X - from;
        }
    }

    [Fact]
    public void A_fall_ends_the_ride_and_the_next_one_starts_at_the_same_position()
    {
        play.Tap("开始").Wait(1);
        var start = Poses;
        for (var ride = 0; ride < 2; ride++)
        {
            Fall();
            Assert.Contains("最终距离: 30", play.Texts);
            play.Tap("再玩一次");
            Assert.Equal("0", Distance);
            play.Wait(1);
            Assert.All(start.Zip(Poses), pair => Assert.Equal(0, Vector2.Distance(pair.First, pair.Second), 0.05f));
        }
    }

    [Fact]
    public void The_back_key_ends_the_ride_and_then_leads_to_the_first_page()
    {
        play.Tap("开始").Wait(1);
        Fall();
        play.Tap(Key.Escape).Tap("开始").Wait(1);
        Assert.Equal(0, Lean, 5f);
        play.Tap(Key.Escape);
        Assert.Contains("最终距离: 0", play.Texts);
        play.Tap(Key.Escape).Get("开始");
    }

    [Theory]
    [InlineData(50, 0.59f, TerrainVariationType.Normal)]
    [InlineData(50, 0.6f, TerrainVariationType.Hill)]
    [InlineData(399, 0.85f, TerrainVariationType.Flat)]
    [InlineData(400, 0.85f, TerrainVariationType.Jump)]
    [InlineData(999, 0.45f, TerrainVariationType.Normal)]
    [InlineData(1000, 0.45f, TerrainVariationType.Hill)]
    [InlineData(1000, 0.9f, TerrainVariationType.Flat)]
    public void The_ground_gets_more_hills_and_ramps_with_distance(float distance, float chance, TerrainVariationType variation) =>
        Assert.Equal(variation, phTerrainGenerator.VariationAt(distance, chance));

    void HoldUntilCalled(SimulatedChild child)
    {
        if (play.Texts.Contains("松手！")) calm = play.World.Time.Now + 1;
        if (play.World.Time.Now > calm) child.Hold(Key.Right);
    }

    List<Vector2> Poses => [Bike.Position2D, .. Bike.Children.Select(part => part.LocalPosition2D)];

    /// <summary>Turns the bike upside down in the air and lets it fall.</summary>
    void Fall()
    {
        (Bike.Position2D, Bike.LocalAngle) = (new(30, 3), 180);
        play.Wait(1);
    }
}
