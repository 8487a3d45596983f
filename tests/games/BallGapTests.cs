using Whale.TapGames.BallGap;

namespace Whale.Tests.Games;

public class BallGapTests
{
    const int Seconds = 120;

    readonly Play play = Play.Open(new BallGapScene());

    FoGameManager Game => play.The<FoGameManager>();
    FoObstacle Lower => play.World.FindAll<FoObstacle>().MinBy(obstacle => obstacle.Node.Position2D.Y)!;

    [Fact]
    public void Who_waits_until_the_caterpillars_part_scores_much_more_than_who_shoots_at_any_time()
    {
        var looking = Score(child =>
        {
            if (!Lower.moveUp && Lower.Node.Position2D.Y < -3.7f) child.Tap(Key.Space);
        });
        var blind = Score(child => child.Tap(Key.Space));
        Assert.InRange(looking, Seconds / 5, Seconds / 4);
        Assert.InRange(blind, 0, looking * 2 / 3);
        Assert.Empty(play.Errors);
    }

    [Fact]
    public void A_ball_that_hits_a_caterpillar_counts_no_goal_and_the_next_one_lies_ready_after_a_moment()
    {
        play.Tap("开始").Wait(0.9f).Tap(Key.Space).Wait(0.7f);
        Assert.Contains("再试一次！", play.Texts);
        play.Tap(Key.Space).Wait(0.6f);
        Assert.True(Game.ball.isShot);
        play.Wait(0.8f);
        Assert.False(Game.ball.isShot);
        Assert.DoesNotContain("再试一次！", play.Texts);
        Assert.Equal(Game.ball.spawnPoint, Game.ball.Node.Position2D);
        Assert.Equal(0, Game.score);
    }

    int Score(Action<Beginner> want)
    {
        play.Tap("开始");
        var child = new Beginner(play);
        child.Play(Seconds, () => want(child));
        var score = Game.score;
        play.Tap(Key.Escape).Wait(1);
        return score;
    }
}
