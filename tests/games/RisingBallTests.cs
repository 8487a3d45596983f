using Whale.TapGames.RisingBall;

namespace Whale.Tests.Games;

public class RisingBallTests
{
    const float Degrees = 360f / Platform.Count;

    readonly Play play = Play.Open(new RisingBallScene()).Tap("开始");

    internal GameTrial GameTrial => new(play, Turn, () => Ball.score) { IsOver = () => !Ball.IsPlaying, Seconds = 300 };

    Player Ball => play.Get<Player>();

    [Fact]
    public void A_child_who_turns_the_gaps_under_the_ball_gets_much_further_than_steady_turning()
    {
        var looking = Enumerable.Range(0, 8).Average(_ => PlayRound(Turn));
        var quick = Enumerable.Range(0, 8).Average(_ => PlayRound(Turn, SimulatedChild.GoodDelay));
        var anyhow = Enumerable.Range(0, 8).Average(_ => PlayRound(child => child.Hold(Key.Left)));
        Assert.InRange(looking, 40, 110);
        Assert.InRange(quick, looking, 250);
        Assert.InRange(anyhow, 2, looking / 4);
        Assert.Equal(0, PlayRound(_ => { }));
    }

    [Fact]
    public void A_drag_to_the_right_or_up_turns_the_tower_and_a_pause_stops_everything()
    {
        play.Wait(1).Down(new Vector2(960, 300)).MoveTo(new(1260, 300)).Up();
        Assert.Equal(-60, play.Get<Rotate>().Turned, 1f);
        play.Down(new Vector2(960, 300)).MoveTo(new(960, 600)).Up();
        var turned = play.Get<Rotate>().Turned;
        Assert.Equal(-120, turned, 1f);
        play.Tap(Key.Escape).Wait(0.5f);
        var position = Ball.Node.Position;
        play.Down(new Vector2(960, 300)).MoveTo(new(1260, 300)).Up().Wait(1);
        Assert.Equal((position, turned), (Ball.Node.Position, play.Get<Rotate>().Turned));
        play.Tap("继续").Wait(0.2f);
        Assert.NotEqual(position, Ball.Node.Position);
    }

    /// <summary>Rotates the platform until the gap is below the ball.</summary>
    void Turn(SimulatedChild child)
    {
        if (play.Get<pingtai>().Platforms.FirstOrDefault() is not { } next) return;
        var best = Enumerable.Range(-11, 23).Select(i => (Distance: i * Degrees, Cost: Cost(next, i * Degrees)))
            .Where(turn => next.PartAt(play.Get<Rotate>().Turned + turn.Distance) == PlatformPart.Gap).MinBy(turn => turn.Cost);
        if (MathF.Abs(best.Distance) > 1) child.Tap(best.Distance > 0 ? Key.Left : Key.Right, (MathF.Abs(best.Distance) + Degrees / 3) / Rotate.KeySpeed);
    }

    float Cost(Platform platform, float distance)
    {
        var cost = MathF.Abs(distance);
        for (var turned = 0f; turned < MathF.Abs(distance); turned += Degrees)
            if (platform.PartAt(play.Get<Rotate>().Turned + MathF.Sign(distance) * turned) == PlatformPart.Enmy) cost += 360;
        return cost;
    }

    int PlayRound(Action<SimulatedChild> want, float delay = SimulatedChild.Delay)
    {
        var child = new SimulatedChild(play, delay: delay);
        child.Play(600, () => want(child), until: () => !Ball.IsPlaying);
        var score = Ball.score;
        play.Wait(2).Tap("再试一次");
        return score;
    }
}
