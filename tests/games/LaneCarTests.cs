using Whale.Runners.LaneCar;

namespace Whale.Tests.Games;

public class LaneCarTests
{
    readonly Play play = Play.Open(new LaneCarScene());

    GlPlayerController Car => play.The<GlPlayerController>();

    [Fact]
    public void A_tap_goes_one_step_aside_and_holding_goes_on_to_the_edge_of_the_road()
    {
        play.Tap("开始").Wait(0.1f).Tap(Car.rightButton).Wait(0.5f);
        Assert.Equal(1.8f, Car.Node.Position2D.X, 0.05f);
        play.Down(Car.leftButton).Wait(1.9f).Up();
        Assert.InRange(Car.Node.Position2D.X, -4.5f, -4.2f);
    }

    [Fact]
    public void Who_looks_drives_for_minutes_and_is_praised_and_who_only_taps_soon_stops()
    {
        var looking = Drive(child => child.Hold(Wanted));
        var blind = Drive(child => child.TapBlindly());
        Assert.True(looking > 60 && looking > blind * 2, $"{looking} {blind}");
        Assert.Empty(play.Errors);
    }

    float Drive(Action<Beginner> want)
    {
        var seconds = 0f;
        for (var round = 1; round <= 4; round++)
        {
            play.Tap(play.Texts.Contains("开始") ? "开始" : "再开一次").Wait(0.1f);
            var child = new Beginner(play, round);
            seconds += child.Play(150, () => want(child), until: () => !Car.canControl) / 4;
            if (Car.canControl) play.Tap(Key.Escape);
            play.Wait(2);
        }
        return seconds;
    }

    /// <summary>Where the road is free the longest, and rather near.</summary>
    Vector2 Wanted
    {
        get
        {
            var cars = play.The<GlObstacleSpawner>().Cars.Where(car => car.Y > -5).ToArray();
            var best = Enumerable.Range(-8, 17).Select(place => place * 0.5f)
                .MaxBy(x => cars.Where(car => MathF.Abs(car.X - x) < 1.2f).Select(car => car.Y).Append(8).Min() - MathF.Abs(x - Car.Node.Position2D.X) * 0.8f);
            return play.World.Pointer.ToScreen(new(best, -1, 0));
        }
    }
}
