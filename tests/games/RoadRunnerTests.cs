using Whale.Characters;
using Whale.Runners.RoadRunner;

namespace Whale.Tests.Games;

public class RoadRunnerTests
{
    readonly Play play = Play.Open(new RoadRunnerScene());

    kbscPlayerController Player => play.Get<kbscPlayerController>();
    IEnumerable<kbscCarController> Cars => play.Get<Road>().Cars.Where(car => !car.stopMoving);

    [Fact]
    public void A_child_who_looks_ahead_drives_much_longer_than_blind_swipes()
    {
        var dice = new Dice(1);
        var looking = MeanSeconds(new RoadRunnerPlayer(play).LookAhead);
        var swipingBlindly = MeanSeconds(child => child.Tap(dice.Pick([Key.Left, Key.Right])));
        Assert.True(looking > 60, $"A child who looks drove for only {looking} s.");
        Assert.InRange(swipingBlindly, 0, looking / 2);
    }

    /// <summary>Returns the mean duration of several drives. Each lasts at most two and a half minutes.</summary>
    float MeanSeconds(Action<SimulatedChild> act)
    {
        const int drives = 6;
        var totalSeconds = 0f;
        for (var seed = 1; seed <= drives; seed++)
        {
            play.Get<kbscGameManager>().Play();
            var child = new SimulatedChild(play, seed);
            totalSeconds += child.Play(150, () => act(child), until: () => !Player.IsDriving);
        }
        return totalSeconds / drives;
    }

    [Fact]
    public void A_collision_at_low_speed_only_slows_the_car_down()
    {
        play.Tap("开始");
        HitNextCar();
        Assert.True(Player.IsDriving);
        // The car is back at its initial speed, and already gets a little faster again.
        Assert.InRange(Player.currentSpeed, Player.initialSpeed, Player.initialSpeed + 10);
    }

    /// <summary>Puts the next car directly in front of the child's car.</summary>
    void HitNextCar()
    {
        play.Until(() => Cars.Any());
        var car = Cars.First();
        car.Node.Position = Player.Node.Position + new Vector3(0, 0, 5);
        play.Wait(0.3f);
        var wasHit = car.stopMoving;
        Assert.True(wasHit);
    }

    [Fact]
    public void A_collision_at_full_speed_ends_the_drive_and_the_next_one_begins_like_the_first()
    {
        play.Tap("开始");
        HitNextCarAtFullSpeed();
        Assert.False(Player.IsDriving);
        play.Wait(2).Tap("再试一次").Wait(0.4f);
        Assert.Equal(0, ScoreManager.Instance!.Score);
        Assert.True(Player.IsDriving);
        Assert.Equal(0, Player.Node.Position.X);
    }

    [Fact]
    public void A_car_that_reaches_the_childs_wreck_is_thrown_up_too()
    {
        play.Tap("开始").Until(() => Cars.Count() > 1);
        HitNextCarAtFullSpeed();
        var followingCar = Cars.First();
        var wreckPosition = Player.Car!.Position;
        followingCar.Node.Position = new(wreckPosition.X, 0, wreckPosition.Z - 4); // so close that it touches the wreck
        play.Wait(0.2f);
        Assert.True(followingCar.Node.Position.Y > 1);
    }

    void HitNextCarAtFullSpeed()
    {
        SpeedUp();
        HitNextCar();
    }

    void SpeedUp()
    {
        // An arrow key counts as a swipe, and four swipes up bring the car to full speed.
        for (var swipe = 0; swipe < 4; swipe++) play.Tap(Key.Up);
    }

    [Fact]
    public void A_finger_that_is_down_at_the_crash_doesnt_change_the_lane_of_the_next_drive()
    {
        play.Tap("开始");
        SpeedUp();
        play.Down(new Vector2(Screen.Size.X * 0.9f, Screen.Height / 2)); // beside the road
        HitNextCar();
        Assert.False(Player.IsDriving);
        play.Up().Wait(2);

        play.Tap("再试一次").Wait(0.4f);
        Assert.Equal(0, Player.Node.Position.X);
    }

    [Fact]
    public void The_road_is_blurred_behind_the_popups_of_the_result_page()
    {
        play.Tap("开始");
        HitNextCarAtFullSpeed();
        Assert.False(IsRoadBlurred());
        play.Wait(2);
        play.Tap("GRAB YOUR REWARD!").Wait(1);
        Assert.True(IsRoadBlurred());

        bool IsRoadBlurred() => play.Get<kbscBlurOptimized>().Node.IsActiveInTree;
    }

    [Fact]
    public void The_next_gift_is_ready_in_six_hours()
    {
        play.Tap("开始");
        HitNextCarAtFullSpeed();
        play.Wait(2);
        play.Tap("GRAB YOUR REWARD!").Wait(5).Tap("收下").Wait(1);
        Assert.Contains(play.Texts, text => text.StartsWith("REWARD IN 05:59:5")); // A few seconds have passed.
    }

    [Fact]
    public void Each_swipe_leads_to_the_next_lane_but_never_off_the_road()
    {
        play.Tap("开始").Wait(0.4f);
        RemoveCars();
        foreach (var laneX in new[] { 4, 8, 8 }) AssertSwipeLeadsTo(laneX, Key.Right);
        foreach (var laneX in new[] { 4, 0, -4, -8, -8 }) AssertSwipeLeadsTo(laneX, Key.Left);

        // An arrow key counts as a swipe.
        void AssertSwipeLeadsTo(float laneX, Key key)
        {
            play.Tap(key).Wait(0.5f);
            Assert.Equal(laneX, Player.Node.Position.X);
        }
    }

    void RemoveCars()
    {
        var road = play.Get<Road>();
        foreach (var car in road.Cars) car.Node.Destroy();
        road.Cars.Clear();
        road.carFrequency = 0;
    }

    [Fact]
    public void The_back_key_leads_from_a_drive_to_its_result_and_then_to_the_first_page()
    {
        play.Tap("开始").Wait(3);
        play.Tap(Key.Escape).Wait(0.5f);
        Assert.Contains("再试一次", play.Texts);
        Assert.Contains($"{ScoreManager.Instance!.Score}", play.Texts);

        play.Tap(Key.Escape).Wait(0.5f);
        Assert.Contains("公路快跑", play.Texts);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: new RoadRunnerPlayer(play).LookAhead)
    {
        IsOver = () => !Player.IsDriving,
        Seconds = 300,
    };
}
