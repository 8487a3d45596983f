using Whale.Runners.LaneCar;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class LaneCarTests
{
    readonly Play play = Play.Open(new LaneCarScene());

    float goal;

    GlPlayerController Car => play.Get<GlPlayerController>();

    internal GameTrial GameTrial => new(play.Tap("开始").Wait(0.1f), DriveWhereItIsFree) { IsOver = () => !Car.canControl, Seconds = 300 };

    [Fact]
    public void A_tap_moves_the_car_by_one_lane_and_holding_moves_it_to_the_edge()
    {
        play.Tap("开始").Wait(0.1f).Tap(Car.rightButton).Wait(0.7f);
        Assert.Equal(GlRoadController.LaneX(3), Car.Node.Position2D.X, 0.05f);
        play.Down(Car.leftButton).Wait(1.9f).Up();
        Assert.InRange(Car.Node.Position2D.X, -4.5f, -4.2f);
    }

    [Fact]
    public void A_second_finger_is_ignored()
    {
        play.Tap("开始").Wait(0.1f).Touch(1, Car.leftButton).Touch(2, Car.rightButton);
        Assert.Equal((true, false), (Car.leftButton.IsPressed, Car.rightButton.IsPressed));
    }

    [Fact]
    public void The_back_key_or_another_window_ends_a_drive()
    {
        foreach (var end in new Action[] { () => play.Tap(Key.Escape), () => play.World.Focus(false) })
        {
            play.Tap("开始").Wait(2.1f);
            end();
            play.World.Focus(true);
            play.Wait(1);
            Assert.Contains("行驶距离: 10米\n金币: 0", play.Texts);
            play.Tap(Key.Escape).Frames(2);
        }
    }

    [Fact]
    public void A_child_who_looks_drives_for_minutes_and_blind_taps_soon_end_it()
    {
        var looking = Drive(DriveWhereItIsFree);
        var blind = Drive(child => child.TapBlindly());
        Assert.True(looking > 100 && blind < 20, $"A child who looks drove for {looking} s, and one who taps blindly {blind}.");
    }

    [Fact]
    public void Coins_on_the_road_are_counted()
    {
        play.Tap("开始");
        var child = new SimulatedChild(play);
        child.Play(30, () => DriveWhereItIsFree(child));
        play.Tap(Key.Escape).Wait(1);
        Assert.InRange(int.Parse(play.Texts.First(text => text.Contains("金币: ")).Split("金币: ")[1]), 3, 60);
    }

    [Fact]
    public void A_car_between_two_lanes_soon_crashes() => Assert.True(BlindPlayerList.IsBeaten("the middle every 5 s", "LaneCar"));

    float Drive(Action<SimulatedChild> want)
    {
        var seconds = 0f;
        for (var round = 1; round <= 4; round++)
        {
            play.Tap(play.Texts.Contains("开始") ? "开始" : "再开一次").Wait(0.1f);
            var child = new SimulatedChild(play, round);
            seconds += child.Play(150, () => want(child), until: () => !Car.canControl) / 4;
            if (Car.canControl) play.Tap(Key.Escape);
            play.Wait(2);
        }
        return seconds;
    }

    /// <summary>If a car ahead is close, steers to a nearby position with more free road.</summary>
    void DriveWhereItIsFree(SimulatedChild child)
    {
        var cars = play.Get<GlObstacleSpawner>().Cars.Select(car => car - new Vector2(0, GlGameManager.scrollSpeed * child.Reaction)).Where(car => car.Y > -5.5f).ToArray();
        if (FreeDistance(goal) < 1.5f) goal = Enumerable.Range(-9, 19).Select(step => step * 0.5f).Where(CanReach).MaxBy(x => FreeDistance(x) - MathF.Abs(x - goal) * 0.4f);
        child.Hold(play.World.Pointer.WorldToScreen(new(goal, -1, 0)));

        float FreeDistance(float x) => cars.Where(car => MathF.Abs(car.X - x) < 1.2f).Select(car => car.Y).Append(9).Min();

        bool CanReach(float x) => !cars.Any(car => car.Y < -1 && MathF.Abs(car.X - goal) > 1 && (car.X - goal) * (car.X - x) < 0);
    }
}
