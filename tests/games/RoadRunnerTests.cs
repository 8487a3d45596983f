using Whale.Characters;
using Whale.Runners.RoadRunner;

namespace Whale.Tests.Games;

public class RoadRunnerTests
{
    /// <summary>Seconds that the simulated child waits after a lane change before looking for the next one.</summary>
    const float LaneChangeSeconds = 0.4f;

    readonly Play play = Play.Open(new RoadRunnerScene());

    /// <summary>Time at which the current lane change ends.</summary>
    double laneChangeEnd;

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: LookAhead) { IsOver = () => !Player.IsDriving, Seconds = 300 };

    kbscPlayerController Player => play.Get<kbscPlayerController>();
    IEnumerable<kbscCarController> Cars => play.Get<Road>().Cars.Where(car => !car.stopMoving);

    [Fact]
    public void A_child_who_looks_ahead_drives_much_longer_than_blind_swipes()
    {
        var dice = new Dice(1);
        var looking = MeanSeconds(LookAhead);
        var blind = MeanSeconds(child => child.Tap(dice.Pick([Key.Left, Key.Right])));
        var isMuchLonger = looking > 60 && looking > blind * 2;
        Assert.True(isMuchLonger, $"A child who looks drove for {looking} s, and one who swipes blindly {blind}.");
    }

    /// <summary>Returns the mean duration of several drives. Each lasts at most two and a half minutes.</summary>
    float MeanSeconds(Action<SimulatedChild> act)
    {
        const int drives = 6;
        var seconds = 0f;
        for (var seed = 1; seed <= drives; seed++)
        {
            play.Get<kbscGameManager>().Play();
            var child = new SimulatedChild(play, seed);
            seconds += child.Play(150, () => act(child), until: () => !Player.IsDriving) / drives;
        }
        return seconds;
    }

    [Fact]
    public void A_collision_costs_speed_and_ends_the_drive_at_full_speed()
    {
        play.Tap("开始");
        HitNextCar();
        Assert.True(Player.IsDriving);
        const float topSpeed = kbscPlayerController.playerSpeed;
        Assert.InRange(Player.currentSpeed, kbscPlayerController.initialSpeed, topSpeed - 10);

        // An arrow key counts as a swipe, and four swipes up bring the car to full speed.
        for (var swipe = 0; swipe < 4; swipe++) play.Tap(Key.Up);
        HitNextCar();
        Assert.False(Player.IsDriving);
        play.Wait(2);
        Assert.Contains("砰！", play.Texts);

        play.Tap("GRAB YOUR REWARD!").Wait(5).Tap("收下").Wait(1);
        // The next gift is ready in six hours, of which a few seconds have passed.
        Assert.Contains(play.Texts, text => text.StartsWith("REWARD IN 05:59:5"));

        play.Tap("再试一次").Wait(0.4f);
        Assert.Equal(0, ScoreManager.Instance!.Score);
        Assert.True(Player.IsDriving);
        Assert.Equal(0, Player.Node.Position.X);

        // The third swipe would lead off the road.
        foreach (var laneX in new[] { 4, 8, 8 })
        {
            play.Tap(Key.Right).Wait(0.5f);
            Assert.Equal(laneX, Player.Node.Position.X);
        }

        play.Tap(Key.Escape).Wait(0.5f);
        Assert.Contains("公路快跑", play.Texts);
    }

    /// <summary>Puts the next car directly in front of the child's car.</summary>
    void HitNextCar()
    {
        play.Until(() => Cars.Any());
        var car = Cars.First();
        car.Node.Position = Player.Node.Position + new Vector3(0, 0, 5);
        play.Wait(0.3f);
        Assert.True(car.stopMoving);
    }

    /// <summary>
    /// Steers lane by lane to where the road stays free the longest. If the next lane in that direction is blocked, swerves to the other
    /// side.
    /// </summary>
    void LookAhead(SimulatedChild child)
    {
        if (play.World.Time.Now < laneChangeEnd) return;
        var currentX = Player.Node.Position.X;
        var goalX = Road.Lanes.MaxBy(x => LaneValue(x, currentX));
        if (goalX == currentX) return;

        var towardsGoal = Road.LaneWidth * MathF.Sign(goalX - currentX);
        var nextX = IsSafe(currentX + towardsGoal) ? currentX + towardsGoal : currentX - towardsGoal;
        var isOnRoad = MathF.Abs(nextX) <= Road.OuterLaneX;
        if (!isOnRoad || !IsSafe(nextX)) return;
        child.Tap(nextX < currentX ? Key.Left : Key.Right);
        laneChangeEnd = play.World.Time.Now + child.Reaction + LaneChangeSeconds;

        // A lane is safe if the child can react there in time, or if it is at least as free as the current one.
        bool IsSafe(float x)
        {
            var neededSeconds = child.Reaction * 2 + 0.6f;
            return SecondsFree(x) >= MathF.Min(SecondsFree(currentX), neededSeconds);
        }
    }

    /// <summary>
    /// Returns a higher value for a lane that stays free for longer, and a slightly lower one for a distant lane. So the nearest lane that
    /// stays free for long enough is the best.
    /// </summary>
    float LaneValue(float x, float currentX)
    {
        const float longEnough = 4; // in seconds
        return MathF.Min(SecondsFree(x), longEnough) - MathF.Abs(x - currentX) * 0.1f;
    }

    /// <summary>Returns the seconds until the child's car would reach the next car in a lane, or 9 if the lane is free.</summary>
    float SecondsFree(float laneX)
    {
        var seconds =
            from car in Cars
            let offset = car.Node.Position - Player.Node.Position
            let isInLane = MathF.Abs(car.Node.Position.X - laneX) < 3
            let isPassed = offset.Z <= -5
            where isInLane && !isPassed
            // The child's car is faster than all others, so the time is negative only for a car beside it.
            select offset.Z / (Player.currentSpeed - car.Velocity);
        return seconds.Append(9).Min();
    }
}
