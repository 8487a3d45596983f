using Whale.Shooters.EscapeShooter;

namespace Whale.Tests.Games;

public class EscapeShooterTests
{
    readonly Play play = Play.Open(new EscapeShooterScene());
    readonly EscapeShooterPlayer player;

    public EscapeShooterTests() => player = new(play);

    TcGameManager Game => play.Get<TcGameManager>();
    List<TcBullet> FlyingStars => play.World.FindAll<TcBullet>();

    [Fact]
    public void A_child_who_shoots_at_the_right_moment_gets_through_all_ten_rings()
    {
        const int scoreAtLastRing = 45;
        const int starsThroughLastRing = 10;
        const int goal = scoreAtLastRing + starsThroughLastRing;
        play.Tap("开始");
        var score = PlayRound(() => player.ShootWhenOpen(timingError: 0), maxScore: goal);
        Assert.Equal(goal, score);
        Assert.Contains("难度: 10", play.Texts); // Each ring has its own level of difficulty.
        // The launcher begins at 30 degrees per second, and each point adds 1.
        Assert.Equal(30 + goal, Game.launcher.rotationSpeed);
    }

    [Fact]
    public void A_beginner_gets_some_stars_out_and_blind_taps_hardly_any()
    {
        play.Tap("开始");
        var beginnerScore = AverageScore(() => player.ShootWhenOpen(timingError: 0.12f));
        var guesserScore = AverageScore(player.ShootBlindly);
        Assert.InRange(beginnerScore, 10, 60);
        Assert.InRange(guesserScore, 0, 3);
    }

    double AverageScore(Action shoot) => Enumerable.Range(0, 8).Average(_ => PlayRound(shoot, maxScore: 100));

    /// <summary>Plays until the round is lost or the player has this score. Returns the score.</summary>
    int PlayRound(Action shoot, int maxScore)
    {
        play.Until(() => Game.IsPlaying);
        play.Until(() => !Game.IsPlaying || Game.currentScore >= maxScore, shoot);
        return Game.currentScore;
    }

    [Fact]
    public void A_star_still_in_flight_when_the_round_ends_changes_nothing()
    {
        play.Tap("开始").Wait(1);
        play.Until(() => player.IsOpenIn(0));
        play.Tap(Key.Space); // scores a point

        play.Until(() => !player.IsOpenIn(0));
        play.Wait(0.2f); // IsOpenIn leaves a safety margin, so the ring closes a little later.
        play.Tap(Key.Space); // This star hits the ring, which ends the round.
        play.Tap(Key.Space); // This one is still flying at that moment.
        play.Until(() => !Game.IsPlaying);
        var finalScore = Game.currentScore;

        // The next round begins 1.5 s after the end of this one. Until then, taps have no effect.
        play.Wait(1.4f).Tap(Key.Space);
        Assert.False(Game.IsPlaying);
        Assert.Equal(finalScore, Game.currentScore);
        play.Wait(0.2f);
        Assert.True(Game.IsPlaying);
        Assert.Equal(0, Game.currentScore);
        Assert.Empty(FlyingStars);
        play.Wait(1);
        Assert.True(Game.IsPlaying); // Nothing from the old round ends the new one.
    }

    [Fact]
    public void A_new_ring_doesnt_stop_a_star_that_is_already_flying()
    {
        const int pointsUntilNewRing = 5;
        play.Tap("开始").Wait(1);
        play.Until(() => player.IsOpenIn(0));
        play.Tap(Key.Space);
        for (var point = 0; point < pointsUntilNewRing; point++) Game.AddScore();

        TurnSnakeIntoPath();
        play.Wait(1);
        Assert.True(Game.IsPlaying);
        Assert.Equal(pointsUntilNewRing + 1, Game.currentScore);

        TurnSnakeIntoPath(); // Meanwhile, the launcher and the ring have turned.
        play.Tap(Key.Space).Wait(0.5f);
        Assert.False(Game.IsPlaying); // The ring stops a star that is fired now.

        // Turns the new ring so that its snake lies in the path of the stars.
        void TurnSnakeIntoPath()
        {
            const float snakeAngleOnRing = 90; // beside the gap, in a ring with one gap or two
            var newRing = play.World.FindAll<TcObstacle>()[^1];
            var shotAngle = Game.launcher.Node.LocalAngle + 90; // At 0 degrees, the launcher points up.
            newRing.Node.LocalAngle = shotAngle - snakeAngleOnRing;
        }
    }

    [Fact]
    public void A_new_ring_doesnt_close_the_gap_through_which_a_child_is_about_to_shoot()
    {
        const int scoreAtLastRing = 45;
        for (var round = 1; round <= 10; round++)
        {
            Game.Play();
            var child = new SimulatedChild(play, seed: round) { IsImpatient = true };
            child.Play(300, () => player.ShootThroughOpening(child), until: () => !Game.IsPlaying || HasReachedLastRing());
            Assert.True(HasReachedLastRing(), $"Round {round} ended at {Game.currentScore} points.");
        }

        bool HasReachedLastRing() => Game.currentScore >= scoreAtLastRing;
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: player.ShootThroughOpening, Score: () => Game.currentScore)
    {
        IsOver = () => !Game.IsPlaying,
        Seconds = 300,
    };
}
