using Whale.Shooters.EscapeShooter;

namespace Whale.Tests.Games;

public class EscapeShooterTests
{
    /// <summary>Seconds for which a player needs to see an opening before they can shoot through it.</summary>
    const float ReactionSeconds = 0.7f;

    readonly Play play = Play.Open(new EscapeShooterScene());
    readonly Dice dice = new(1);

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: ShootThroughOpening, Score: () => Game.currentScore)
    {
        IsOver = () => !Game.IsPlaying,
        Seconds = 300,
    };

    TcGameManager Game => play.Get<TcGameManager>();
    List<TcBullet> FlyingStars => play.World.FindAll<TcBullet>();

    /// <summary>The current ring. The previous one may still be fading out.</summary>
    TcObstacle Ring => play.World.FindAll<TcObstacle>()[^1];

    [Fact]
    public void A_child_who_shoots_at_the_right_moment_gets_through_all_ten_rings()
    {
        const int goal = 55; // The tenth and last ring appears at a score of 45.
        play.Tap("开始");
        var score = PlayRound(() => ShootWhenOpen(timingError: 0), maxScore: goal);
        Assert.Equal(goal, score);
        Assert.Contains("难度: 10", play.Texts);
        // The launcher begins at 30 degrees per second, and each point adds 1.
        Assert.Equal(30 + goal, Game.launcher.rotationSpeed);
    }

    [Fact]
    public void A_beginner_gets_some_stars_out_and_blind_taps_hardly_any()
    {
        play.Tap("开始");
        var beginnerScore = AverageScore(() => ShootWhenOpen(timingError: 0.12f));
        var guesserScore = AverageScore(() => play.Tap(Key.Space).Wait(dice.Range(0.5f, 1.5f)));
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

    /// <summary>Shoots through the next opening in the ring.</summary>
    /// <param name="timingError">Standard deviation of the moment at which the player shoots, in seconds.</param>
    void ShootWhenOpen(float timingError)
    {
        play.Until(() => FlyingStars.Count == 0);
        if (!Game.IsPlaying) return;

        // An opening that is already there would close too early, so the player waits for the next one.
        var closedTime = FirstTime(isOpen: false, from: ReactionSeconds);
        var openingStart = FirstTime(isOpen: true, from: closedTime);
        var openingEnd = FirstTime(isOpen: false, from: openingStart);

        var middle = (openingStart + openingEnd) / 2;
        var waitSeconds = MathF.Max(0, middle + dice.Normal(timingError));
        play.Wait(waitSeconds).Tap(Key.Space);
    }

    /// <summary>Returns when the ring will next be open or closed, in seconds from now.</summary>
    /// <param name="from">Earliest possible result.</param>
    float FirstTime(bool isOpen, float from)
    {
        var seconds = from;
        while (IsOpenIn(seconds) != isOpen) seconds += 0.02f;
        return seconds;
    }

    [Fact]
    public void A_star_still_in_flight_when_the_round_ends_changes_nothing()
    {
        play.Tap("开始").Wait(1);
        play.Until(() => IsOpenIn(0));
        play.Tap(Key.Space); // scores a point

        play.Until(() => !IsOpenIn(0));
        play.Wait(0.2f); // IsOpenIn leaves a safety margin, so the ring closes a little later.
        play.Tap(Key.Space); // ends the round, because this star hits the ring
        play.Tap(Key.Space); // is still flying then
        play.Until(() => !Game.IsPlaying);
        var finalScore = Game.currentScore;

        // The next round begins 1.5 s after the end of this one.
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

    /// <summary>Shoots if the ring will be open after the child's reaction time, and also shortly before and after this moment.</summary>
    void ShootThroughOpening(SimulatedChild child)
    {
        if (FlyingStars.Count > 0) return;
        var willBeOpen = IsOpenIn(child.Reaction - 0.2f) && IsOpenIn(child.Reaction + 0.2f);
        if (willBeOpen) child.Tap(Key.Space);
    }

    /// <summary>Returns whether a star launched this many seconds from now will fly through an opening in the ring.</summary>
    bool IsOpenIn(float seconds)
    {
        const float flightSeconds = 0.25f; // until the star reaches the ring
        const float ringRadius = 3.6f;
        const float safetyRadius = 0.31f; // A star has a radius of 0.2.

        var launcher = Game.launcher;
        var shotAngle = launcher.Node.LocalAngle + 90 + launcher.rotationSpeed * seconds;
        // The ring rotates clockwise. So the part that the star will meet is still further counter-clockwise, at a larger angle.
        var clockwiseRotation = Ring.rotationSpeed * (seconds + flightSeconds);
        var angleOnRing = shotAngle + clockwiseRotation;
        var scale = Ring.Node.UniformScale;
        var position = Angles.Direction(angleOnRing) * ringRadius * scale;
        var colliders = play.World.Physics2D.OverlapCircle(position, safetyRadius * scale);
        return colliders.TrueForAll(collider => collider.Node != Ring.Node);
    }
}
