using Whale.Characters;
using Whale.Runners.RoadRunner;

namespace Whale.Tests.Games;

public class RoadRunnerTests
{
    readonly Play play = Play.Open(new RoadRunnerScene());

    kbscPlayerController Player => play.Get<kbscPlayerController>();
    IEnumerable<kbscCarController> Cars => play.Get<Road>().Cars.Where(car => !car.stopMoving);

    internal GameTrial GameTrial => new(play.Tap("开始"), LookAhead) { IsOver = () => !Player.IsDriving, Seconds = 300 };

    [Fact]
    public void A_child_who_looks_ahead_drives_much_longer_than_blind_swipes()
    {
        var dice = new Dice(1);
        var looking = Drive(LookAhead);
        var blind = Drive(child => child.Tap(dice.Pick([Key.Left, Key.Right])));
        Assert.True(looking > 60 && looking > blind * 2, $"A child who looks drove for {looking} s, and one who swipes blindly {blind}.");
    }

    [Fact]
    public void A_collision_costs_speed_and_ends_the_drive_at_full_speed()
    {
        play.Tap("开始");
        MeetCar();
        Assert.True(Player.IsDriving);
        Assert.InRange(Player.currentSpeed, kbscPlayerController.initialSpeed, kbscPlayerController.playerSpeed - 10);

        // Four swipes up bring the car to full speed.
        for (var swipe = 0; swipe < 4; swipe++) play.Tap(Key.Up);
        MeetCar();
        Assert.False(Player.IsDriving);
        play.Wait(2);
        Assert.Contains("砰！", play.Texts);
        play.Tap("GRAB YOUR REWARD!").Wait(5).Tap("收下").Wait(1);
        Assert.Contains(play.Texts, text => text.StartsWith("REWARD IN 05:59:5"));
        play.Tap("再试一次").Wait(0.4f);
        Assert.Equal((0, true, 0), (ScoreManager.Instance!.Score, Player.IsDriving, Player.Node.Position.X));
        foreach (var lane in new[] { 4, 8, 8 })
        {
            play.Tap(Key.Right).Wait(0.5f);
            Assert.Equal(lane, Player.Node.Position.X);
        }
        play.Tap(Key.Escape).Wait(0.5f);
        Assert.Contains("公路快跑", play.Texts);
    }

    /// <summary>Puts the next car directly in front of the child's car.</summary>
    void MeetCar()
    {
        play.Until(() => Cars.Any());
        var car = Cars.First();
        car.Node.Position = Player.Node.Position + new Vector3(0, 0, 5);
        play.Wait(0.3f);
        Assert.True(car.stopMoving);
    }

    /// <summary>Returns the mean duration of several drives in seconds. Each lasts at most two and a half minutes.</summary>
    float Drive(Action<SimulatedChild> want)
    {
        var seconds = 0f;
        for (var round = 1; round <= 6; round++)
        {
            play.Get<kbscGameManager>().Play();
            var child = new SimulatedChild(play, round);
            seconds += child.Play(150, () => want(child), until: () => !Player.IsDriving) / 6;
        }
        return seconds;
    }

    /// <summary>Time at which the current lane change ends.</summary>
    double ready;

    /// <summary>
    /// Steers lane by lane to where the road stays free the longest. If the next lane in that direction is blocked, swerves to the other
    /// side.
    /// </summary>
    void LookAhead(SimulatedChild child)
    {
        if (play.World.Time.Now < ready) return;
        var here = Player.Node.Position.X;
        var goal = new[] { -8f, -4, 0, 4, 8 }.MaxBy(x => MathF.Min(SecondsFree(x), 4) - MathF.Abs(x - here) * 0.1f);
        if (goal == here) return;
        var side = Road.LaneWidth * MathF.Sign(goal - here);
        var next = IsBetter(here + side) ? here + side : here - side;
        if (MathF.Abs(next) > Road.Edge || !IsBetter(next)) return;
        child.Tap(next < here ? Key.Left : Key.Right);
        ready = play.World.Time.Now + child.Reaction + 0.4f;

        bool IsBetter(float x) => SecondsFree(x) >= MathF.Min(SecondsFree(here), child.Reaction * 2 + 0.6f);
    }

    float SecondsFree(float x) => Cars.Select(car => (Position: car.Node.Position - Player.Node.Position, car.Velocity))
        .Where(car => MathF.Abs(car.Position.X + Player.Node.Position.X - x) < 3 && car.Position.Z > -5)
        .Select(car => car.Position.Z / (Player.currentSpeed - car.Velocity)).Append(9).Min();
}
