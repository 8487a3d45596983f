using Whale.Shooters.EscapeShooter;

namespace Whale.Tests.Games;

public class EscapeShooterTests
{
    const float Reaction = 0.7f;

    readonly Play play = Play.Open(new EscapeShooterScene());
    readonly Dice hand = new(1);

    TcGameManager Game => play.Get<TcGameManager>();
    List<TcBullet> Flying => play.World.FindAll<TcBullet>();
    TcObstacle Ring => play.World.FindAll<TcObstacle>()[^1];

    internal GameTrial GameTrial => new(play.Tap("开始"), ShootThroughOpening, () => Game.currentScore) { IsOver = () => !Game.IsPlaying, Seconds = 300 };

    /// <summary>The tenth and last ring appears at a score of 45.</summary>
    [Fact]
    public void A_child_who_shoots_at_the_right_moment_gets_through_all_ten_rings()
    {
        play.Tap("开始");
        Assert.InRange(PlayRound(() => ShootWhenOpen(0), most: 55), 55, 55);
        Assert.Contains("难度: 10", play.Texts);
        Assert.Equal(85, Game.launcher.rotationSpeed);
    }

    [Fact]
    public void A_beginner_gets_some_stars_out_and_blind_taps_hardly_any()
    {
        play.Tap("开始");
        var beginner = Enumerable.Range(0, 8).Average(_ => PlayRound(() => ShootWhenOpen(0.12f), most: 100));
        var guesser = Enumerable.Range(0, 8).Average(_ => PlayRound(() => play.Tap(Key.Space).Wait(hand.Range(0.5f, 1.5f)), most: 100));
        Assert.InRange(beginner, 10, 60);
        Assert.InRange(guesser, 0, 3);
    }

    [Fact]
    public void A_star_still_in_flight_when_the_round_ends_doesnt_count()
    {
        play.Tap("开始").Wait(1);
        play.Until(() => IsOpen(0));
        play.Tap(Key.Space);
        play.Until(() => !IsOpen(0));
        play.Wait(0.2f).Tap(Key.Space).Tap(Key.Space);
        play.Until(() => !Game.IsPlaying);
        var points = Game.currentScore;
        play.Wait(1.4f).Tap(Key.Space);
        Assert.Equal((false, points), (Game.IsPlaying, Game.currentScore));
        play.Wait(0.2f);
        Assert.Equal((true, 0), (Game.IsPlaying, Game.currentScore));
        Assert.Empty(Flying);
        play.Wait(1);
        Assert.True(Game.IsPlaying);
    }

    float PlayRound(Action shoot, int most)
    {
        play.Until(() => Game.IsPlaying);
        play.Until(() => !Game.IsPlaying || Game.currentScore >= most, shoot);
        return Game.currentScore;
    }

    /// <summary>Shoots through the next opening in the ring.</summary>
    void ShootWhenOpen(float lateness)
    {
        play.Until(() => Flying.Count == 0);
        if (!Game.IsPlaying) return;
        var from = Reaction;
        while (IsOpen(from)) from += 0.02f;
        while (!IsOpen(from)) from += 0.02f;
        var to = from;
        while (IsOpen(to)) to += 0.02f;
        play.Wait(MathF.Max(0, (from + to) / 2 + hand.Normal(lateness))).Tap(Key.Space);
    }

    void ShootThroughOpening(SimulatedChild child)
    {
        if (Flying.Count == 0 && IsOpen(child.Reaction - 0.2f) && IsOpen(child.Reaction + 0.2f)) child.Tap(Key.Space);
    }

    /// <summary>Returns whether a star launched this many seconds from now will fly through an opening in the ring.</summary>
    bool IsOpen(float seconds)
    {
        const float flight = 0.25f, ringRadius = 3.6f, reach = 0.31f;
        var angle = Game.launcher.Node.LocalAngle + 90 + Game.launcher.rotationSpeed * seconds + Ring.rotationSpeed * (seconds + flight);
        return play.World.Physics2D.OverlapCircle(Angles.Direction(angle) * ringRadius * Ring.Node.UniformScale, reach * Ring.Node.UniformScale)
            .TrueForAll(part => part.Node != Ring.Node);
    }
}
