using Whale.TapGames.BallGap;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class BallGapTests
{
    /// <summary>Playing time of a simulated child, in seconds.</summary>
    const int PlayingSeconds = 120;

    /// <summary>Seconds that the ball needs to reach the caterpillars.</summary>
    const float FlightSeconds = 0.66f;

    readonly Play play = Play.Open(new BallGapScene());

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: ShootThroughGap, Score: () => Game.score);

    FoGameManager Game => play.Get<FoGameManager>();
    FoObstacle LowerCaterpillar => play.World.FindAll<FoObstacle>().MinBy(obstacle => obstacle.Node.Position2D.Y)!;

    [Fact]
    public void A_child_who_waits_for_the_gap_scores_several_times_as_much_as_blind_shots()
    {
        var looking = PlayAndCountGoals(ShootThroughGap);
        var hammering = PlayAndCountGoals(child => child.Hammer(Key.Space));
        // The caterpillars open the gap every 4 s.
        Assert.InRange(looking, PlayingSeconds / 6, PlayingSeconds / 4);
        Assert.InRange(hammering, 0, looking / 3);
        // The only button during a round is the one that shoots.
        BlindPlayerList.PlayAndAssertChildWins(game: "BallGap", againstBlindPlayer: "button 1 every 2 s");
    }

    int PlayAndCountGoals(Action<SimulatedChild> act)
    {
        play.Tap("开始");
        var child = new SimulatedChild(play);
        child.Play(PlayingSeconds, () => act(child));
        var goals = Game.score;
        play.Tap(Key.Escape).Wait(1);
        return goals;
    }

    void ShootThroughGap(SimulatedChild child)
    {
        if (IsFreeAfter(child.Reaction)) child.Tap(Key.Space);
    }

    /// <summary>
    /// Returns whether a ball that is shot after this many seconds will reach the caterpillars when the gap between them is widest.
    /// </summary>
    bool IsFreeAfter(float delay)
    {
        // The gap is widest when the lower caterpillar is at its lowest position. If it moves up, it has to turn at the top first.
        const float lowestOffset = -FoObstacle.movementRange;
        const float highestOffset = FoObstacle.movementRange;
        var caterpillar = LowerCaterpillar;
        var distanceToTop = highestOffset - caterpillar.offset;
        var distanceToBottom = caterpillar.offset - lowestOffset;
        const float distanceFromTopToBottom = highestOffset - lowestOffset;
        var distanceToLowestPosition = caterpillar.moveUp ? distanceToTop + distanceFromTopToBottom : distanceToBottom;
        var secondsToWidestGap = distanceToLowestPosition / FoObstacle.moveSpeed;
        return MathF.Abs(secondsToWidestGap - delay - FlightSeconds) < 0.06f;
    }

    [Fact]
    public void A_ball_that_hits_a_caterpillar_scores_no_goal_and_delays_the_next_one()
    {
        play.Tap("开始").Wait(0.9f); // until a caterpillar is in front of the ball
        play.Tap(Key.Space).Wait(0.7f);
        Assert.Contains("再试一次！", play.Texts);

        play.Wait(1.5f).Tap(Key.Space); // has no effect, because the next ball isn't there yet
        Assert.True(Game.ball.isShot);

        // The next ball comes 3 s after the miss.
        play.Wait(1.3f);
        Assert.False(Game.ball.isShot);
        Assert.DoesNotContain("再试一次！", play.Texts);
        Assert.Equal(Game.ball.spawnPoint, Game.ball.Node.Position2D);
        Assert.Equal(0, Game.score);
    }
}
