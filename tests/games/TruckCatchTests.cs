using Whale.TapGames.TruckCatch;

namespace Whale.Tests.Games;

public class TruckCatchTests
{
    const float FallSeconds = 0.7f;

    readonly Play play = Play.Open(new TruckCatchScene()).Tap("开始").Wait(2);

    sgdMenus Game => play.Get<sgdMenus>();

    internal GameTrial GameTrial => new(play, Load, () => Game.Vars.score) { IsOver = () => !Game.IsPlaying };

    [Fact]
    public void A_child_who_waits_for_the_trucks_keeps_the_balls_and_an_open_gate_loses_them()
    {
        var (looking, left) = PlayRound(Load);
        var (careless, rest) = PlayRound(child => child.Hold(Key.Space));
        Assert.InRange(left, 60, 100);
        Assert.Equal(0, rest);
        Assert.InRange(careless, 50, looking / 3);
    }

    [Fact]
    public void A_short_tap_releases_some_balls()
    {
        play.Tap(Key.Space).Wait(0.5f);
        Assert.InRange(Game.balls.Children.Count(ball => ball.Position2D.Y < 0.5f), 1, 8);
        Assert.True(Game.gate.bar.IsEnabled);
    }

    [Fact]
    public void Fifty_catches_in_a_row_double_the_points_until_a_ball_is_lost()
    {
        var vars = new sgdVars();
        for (var i = 0; i < 49; i++) vars.Catch(1);
        Assert.Equal((49, 1), (vars.score, vars.comboMultiplier));
        Assert.Equal((1, 2, 0f), (vars.Catch(1), vars.comboMultiplier, vars.ComboProgress));
        Assert.Equal(6, vars.Catch(3));
        vars.Lose();
        Assert.Equal((99, 1, 0f), (vars.numberOfBalls, vars.comboMultiplier, vars.ComboProgress));
        for (var i = 51; i < 299; i++) vars.Catch(1);
        Assert.Equal(2, vars.level);
        vars.Catch(1);
        Assert.Equal(3, vars.level);
    }

    [Fact]
    public void A_pause_stops_everything_and_a_press_on_a_button_releases_no_ball()
    {
        play.Tap(Key.Escape).Wait(0.5f);
        var position = Game.traffic.trucks[0].Node.Position;
        play.Wait(1);
        Assert.Equal(position, Game.traffic.trucks[0].Node.Position);
        play.Tap("返回菜单").Wait(0.5f);
        Assert.Empty(Game.balls.Children);
        play.Tap("开始").Wait(2).Down(play.World.FindAll<Button>().Single()).Wait(1);
        Assert.True(Game.gate.bar.IsEnabled);
        Assert.Equal(100, Game.balls.Children.Count);
    }

    /// <summary>Drops the balls if they will land on the trailer of a truck.</summary>
    void Load(SimulatedChild child)
    {
        if (Game.traffic.trucks.Any(truck => MathF.Abs(truck.Node.Position.X + truck.truck.Velocity.X * (child.Reaction + FallSeconds)) < 1.4f)) child.Hold(Key.Space);
    }

    (int Score, int Balls) PlayRound(Action<SimulatedChild> want)
    {
        var child = new SimulatedChild(play);
        child.Play(60, () => want(child), until: () => Game.Vars.numberOfBalls == 0);
        var result = (Game.Vars.score, Game.Vars.numberOfBalls);
        if (Game.IsPlaying) play.Tap(Key.Escape);
        play.Wait(2).Tap(play.Texts.Contains("再玩一次") ? "再玩一次" : "重新开始");
        play.Wait(2);
        return result;
    }
}
