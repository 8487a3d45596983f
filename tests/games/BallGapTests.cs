using Whale.TapGames.BallGap;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class BallGapTests
{
    const int Seconds = 120;

    readonly Play play = Play.Open(new BallGapScene());

    FoGameManager Game => play.Get<FoGameManager>();
    FoObstacle Lower => play.World.FindAll<FoObstacle>().MinBy(obstacle => obstacle.Node.Position2D.Y)!;

    internal GameTrial GameTrial => new(play.Tap("开始"), ShootThroughGap, () => Game.score);

    [Fact]
    public void A_child_who_waits_for_the_gap_scores_several_times_as_much_as_blind_shots()
    {
        var looking = Score(ShootThroughGap);
        var hammering = Score(child => child.Hammer(Key.Space));
        Assert.InRange(looking, Seconds / 6, Seconds / 4);
        Assert.InRange(hammering, 0, looking / 3);
        Assert.True(BlindPlayerList.IsBeaten("button 1 every 2 s", "BallGap"));
    }

    void ShootThroughGap(SimulatedChild child)
    {
        if (IsFreeAfter(child.Reaction)) child.Tap(Key.Space);
    }

    /// <summary>
    /// Returns whether a ball that is shot after this delay will reach the caterpillars when the gap between them is widest.
    /// </summary>
    bool IsFreeAfter(float delay)
    {
        const float flight = 0.66f;
        var seconds = ((Lower.moveUp ? 3 : 1) * FoObstacle.movementRange + (Lower.moveUp ? -Lower.offset : Lower.offset)) / FoObstacle.moveSpeed;
        return MathF.Abs(seconds - delay - flight) < 0.06f;
    }

    [Fact]
    public void A_ball_that_hits_a_caterpillar_scores_no_goal_and_delays_the_next_one()
    {
        play.Tap("开始").Wait(0.9f).Tap(Key.Space).Wait(0.7f);
        Assert.Contains("再试一次！", play.Texts);
        play.Wait(1.5f).Tap(Key.Space);
        Assert.True(Game.ball.isShot);
        play.Wait(1.3f);
        Assert.False(Game.ball.isShot);
        Assert.DoesNotContain("再试一次！", play.Texts);
        Assert.Equal(Game.ball.spawnPoint, Game.ball.Node.Position2D);
        Assert.Equal(0, Game.score);
    }

    int Score(Action<SimulatedChild> want)
    {
        play.Tap("开始");
        var child = new SimulatedChild(play);
        child.Play(Seconds, () => want(child));
        var score = Game.score;
        play.Tap(Key.Escape).Wait(1);
        return score;
    }
}
