using Whale.TapGames.TruckCatch;

namespace Whale.Tests.Games;

public class TruckCatchTests
{
    /// <summary>Seconds that a ball takes to fall from the gate into a trailer.</summary>
    const float FallSeconds = 0.7f;

    /// <summary>Horizontal distance to the funnel at which a trailer still catches the balls.</summary>
    const float MaxTrailerDistance = 1.4f;

    readonly Play play = Play.Open(new TruckCatchScene()).Tap("开始").Wait(2);

    /// <summary>Runs the rounds, in spite of the name of its class.</summary>
    sgdMenus Game => play.Get<sgdMenus>();
    bool IsGateClosed => Game.gate.bar.IsEnabled;

    [Fact]
    public void A_child_who_waits_for_the_trucks_keeps_the_balls_and_an_open_gate_loses_them()
    {
        var waiting = PlayRound(LoadTruck);
        var careless = PlayRound(child => child.Hold(Key.Space));
        Assert.InRange(waiting.BallsLeft, 60, 100);
        Assert.Equal(0, careless.BallsLeft);
        // Some balls from an open gate fall into a truck by chance.
        var maxCarelessScore = waiting.Score / 3;
        Assert.InRange(careless.Score, 50, maxCarelessScore);
    }

    /// <summary>Plays for a minute or until all balls are lost, then starts the next round.</summary>
    (int Score, int BallsLeft) PlayRound(Action<SimulatedChild> act)
    {
        var child = new SimulatedChild(play);
        child.Play(60, () => act(child), until: () => Game.Vars.numberOfBalls == 0);
        var score = Game.Vars.score;
        var ballsLeft = Game.Vars.numberOfBalls;
        StartNextRound();
        return (score, ballsLeft);
    }

    void StartNextRound()
    {
        if (Game.IsPlaying) play.Tap(Key.Escape).Wait(2).Tap("重新开始"); // from the pause page
        else play.Wait(2).Tap("再玩一次"); // from the result page
        play.Wait(2);
    }

    [Fact]
    public void A_short_tap_releases_some_balls()
    {
        const float belowGateY = 0.5f;
        play.Tap(Key.Space).Wait(0.5f);
        var fallenBallCount = Game.balls.Children.Count(ball => ball.Position2D.Y < belowGateY);
        Assert.InRange(fallenBallCount, 1, 8);
        Assert.True(IsGateClosed);
    }

    [Fact]
    public void Fifty_catches_in_a_row_double_the_points_until_a_ball_is_lost()
    {
        var vars = new sgdVars(ballCount: 100);
        CatchBalls(vars, count: 49);
        Assert.Equal(49, vars.score);
        Assert.Equal(1, vars.comboMultiplier);

        var pointsOfFiftiethBall = vars.Catch(multiplier: 1);
        Assert.Equal(1, pointsOfFiftiethBall);
        Assert.Equal(2, vars.comboMultiplier); // for the balls after the fiftieth
        Assert.Equal(0, vars.ComboProgress);
        // The number on the truck multiplies the points as well.
        var pointsOfNextBall = vars.Catch(multiplier: 3);
        Assert.Equal(2 * 3, pointsOfNextBall);

        var ballsBeforeLoss = vars.numberOfBalls;
        vars.Lose();
        Assert.Equal(ballsBeforeLoss - 1, vars.numberOfBalls);
        Assert.Equal(1, vars.comboMultiplier);
        Assert.Equal(0, vars.ComboProgress);
    }

    [Fact]
    public void A_level_ends_after_a_hundred_and_fifty_catches()
    {
        const int ballsPerLevel = 150;
        var vars = new sgdVars(ballCount: 100);
        CatchBalls(vars, count: 2 * ballsPerLevel - 1);
        Assert.Equal(2, vars.level);
        CatchBalls(vars, count: 1);
        Assert.Equal(3, vars.level);
    }

    static void CatchBalls(sgdVars vars, int count)
    {
        for (var i = 0; i < count; i++) vars.Catch(multiplier: 1);
    }

    [Fact]
    public void Large_numbers_on_a_truck_dont_overlap()
    {
        var truck = Game.traffic.trucks[0];
        truck.multiplierText.Text = "100X";
        truck.AddPoints(123_456); // The points are largest at this moment.
        var multiplierEnd = truck.multiplierText.Node.Position.X + HalfWidth(truck.multiplierText);
        var pointsStart = truck.scoreText.Node.Position.X - HalfWidth(truck.scoreText);
        Assert.True(multiplierEnd < pointsStart);

        static float HalfWidth(Label number) => number.Size.X * number.Node.UniformScale / 2;
    }

    [Fact]
    public void A_pause_stops_the_trucks()
    {
        var truck = Game.traffic.trucks[0].Node;
        play.Tap(Key.Escape).Wait(0.5f);
        var position = truck.Position;
        play.Wait(1);
        Assert.Equal(position, truck.Position);
    }

    [Fact]
    public void After_the_child_has_left_a_round_no_ball_remains_and_the_next_one_is_complete()
    {
        play.Tap(Key.Space).Wait(0.5f);
        play.Tap(Key.Escape).Wait(0.5f).Tap("返回菜单").Wait(0.5f);
        Assert.Empty(Game.balls.Children);
        play.Tap("开始").Wait(2);
        Assert.Equal(100, Game.balls.Children.Count);
    }

    [Fact]
    public void A_press_on_a_button_releases_no_ball()
    {
        var pauseButton = play.World.FindAll<Button>().Single();
        play.Down(pauseButton).Wait(1);
        Assert.True(IsGateClosed);
        Assert.Equal(100, Game.balls.Children.Count);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: LoadTruck, Score: () => Game.Vars.score)
    {
        IsOver = () => !Game.IsPlaying,
    };

    /// <summary>Opens the gate for as long as the balls will land on the trailer of a truck.</summary>
    void LoadTruck(SimulatedChild child)
    {
        var secondsUntilLanding = child.Reaction + FallSeconds;
        if (Game.traffic.trucks.Any(WillBeBelowFunnel)) child.Hold(Key.Space);

        bool WillBeBelowFunnel(sgdTruckScoreCalculator truck)
        {
            var trailerX = truck.Node.Position.X + truck.truckBody.Velocity.X * secondsUntilLanding;
            var distanceToFunnel = MathF.Abs(trailerX); // the middle of the funnel is at x = 0
            return distanceToFunnel < MaxTrailerDistance;
        }
    }
}
