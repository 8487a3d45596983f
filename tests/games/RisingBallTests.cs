using Whale.TapGames.RisingBall;

namespace Whale.Tests.Games;

public class RisingBallTests
{
    const float Degrees = 360f / Platform.Count;

    readonly Play play = Play.Open(new RisingBallScene()).Tap("开始");

    internal Visit Visit => new(play, Turn, () => Ball.score) { IsOver = () => !Ball.IsPlaying, Seconds = 300 };

    Player Ball => play.The<Player>();

    [Fact]
    public void Who_turns_the_gaps_below_the_ball_gets_much_further_than_who_turns_anyhow_and_the_quicker_the_better()
    {
        var looking = Enumerable.Range(0, 8).Average(_ => PlayRound(Turn));
        var quick = Enumerable.Range(0, 8).Average(_ => PlayRound(Turn, Beginner.GoodDelay));
        var anyhow = Enumerable.Range(0, 8).Average(_ => PlayRound(child => child.Hold(Key.Left)));
        Assert.InRange(looking, 40, 90);
        Assert.InRange(quick, looking * 1.1f, 150);
        Assert.InRange(anyhow, 2, looking / 4);
        Assert.Equal(0, PlayRound(_ => { }));
    }

    [Fact]
    public void A_finger_turns_the_tower_and_a_pause_holds_it_all()
    {
        play.Wait(1).Down(new Vector2(960, 300)).MoveTo(new(1260, 300)).Up();
        var turned = play.The<Rotate>().Turned;
        Assert.InRange(turned, -61, -59);
        play.Tap(Key.Escape).Wait(0.5f);
        var place = Ball.Node.Position;
        play.Down(new Vector2(960, 300)).MoveTo(new(1260, 300)).Up().Wait(1);
        Assert.Equal((place, turned), (Ball.Node.Position, play.The<Rotate>().Turned));
        play.Tap("继续").Wait(0.2f);
        Assert.NotEqual(place, Ball.Node.Position);
    }

    /// <summary>Turns the nearer way to the gap that comes next, past no red if the other way is free.</summary>
    void Turn(Beginner child)
    {
        if (play.The<pingtai>().Platforms.FirstOrDefault() is not { } next) return;
        var best = Enumerable.Range(-11, 23).Select(i => (Way: i * Degrees, Cost: Cost(next, i * Degrees)))
            .Where(turn => next.PartAt(play.The<Rotate>().Turned + turn.Way) == Part.Gap).MinBy(turn => turn.Cost);
        if (MathF.Abs(best.Way) > 1) child.Tap(best.Way > 0 ? Key.Left : Key.Right, (MathF.Abs(best.Way) + Degrees / 3) / Rotate.KeySpeed);
    }

    float Cost(Platform platform, float way)
    {
        var cost = MathF.Abs(way);
        for (var turned = 0f; turned < MathF.Abs(way); turned += Degrees)
            if (platform.PartAt(play.The<Rotate>().Turned + MathF.Sign(way) * turned) == Part.Enmy) cost += 360;
        return cost;
    }

    int PlayRound(Action<Beginner> want, float delay = Beginner.Delay)
    {
        var child = new Beginner(play, delay: delay);
        child.Play(600, () => want(child), until: () => !Ball.IsPlaying);
        var score = Ball.score;
        play.Wait(2).Tap("再试一次");
        return score;
    }
}
