using Whale.TapGames.BallGap;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class BallGapTests
{
    /// <summary>Playing time of a simulated child, in seconds.</summary>
    const int PlayingSeconds = 120;

    readonly Play play = Play.Open(new BallGapScene());
    readonly BallGapPlayer player;

    public BallGapTests() => player = new(play);

    FoGameManager Game => play.Get<FoGameManager>();

    [Fact]
    public void A_child_who_waits_for_the_gap_scores_at_least_twice_as_much_as_blind_shots()
    {
        var looking = PlayAndCountGoals(player.ShootThroughGap);
        var hammering = PlayAndCountGoals(child => child.Hammer(Key.Space));
        // The caterpillars open the gap every 4 s, so there can't be more goals. A child may miss every third gap.
        const int maxGoals = PlayingSeconds / 4;
        Assert.InRange(looking, maxGoals * 2 / 3, maxGoals);
        Assert.InRange(hammering, 0, looking / 2);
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

    [Fact]
    public void A_child_who_shoots_every_two_seconds_without_looking_scores_little()
    {
        const string shootButton = "button 1"; // the only button during a round
        BlindPlayerList.PlayAndAssertChildWins(game: "BallGap", againstBlindPlayer: $"{shootButton} every 2 s");
    }

    [Fact]
    public void A_ball_that_hits_a_caterpillar_scores_no_goal()
    {
        play.Tap("开始").Wait(0.9f); // until a caterpillar is in front of the ball
        play.Tap(Key.Space).Wait(0.7f);
        Assert.Contains("再试一次！", play.Texts);

        // The next ball comes 1.5 s after the miss. Until then, a tap has no effect.
        play.Wait(0.7f);
        Assert.True(Game.ball.isShot); // still the ball that missed
        play.Tap(Key.Space).Wait(0.7f);
        Assert.False(Game.ball.isShot);
        Assert.DoesNotContain("再试一次！", play.Texts);
        Assert.Equal(Game.ball.spawnPoint, Game.ball.Node.Position2D);
        Assert.Equal(0, Game.score);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: player.ShootThroughGap, Score: () => Game.score);
}
