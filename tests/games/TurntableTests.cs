using Whale.Shooters.Turntable;

namespace Whale.Tests.Games;

public class TurntableTests
{
    /// <summary>Seconds that a ball flies from the gun to a balloon.</summary>
    const float FlightSeconds = 0.14f;

    /// <summary>A position on the screen without a button. A tap there shoots.</summary>
    static readonly Vector2 Sky = new(1500, 900);

    readonly Play play = Play.Open(new TurntableScene());

    List<sqs1Target> Balloons => play.World.FindAll<sqs1Target>();
    List<sqs1Bullet> Balls => play.World.FindAll<sqs1Bullet>();

    /// <summary>The level that the game shows, as in "第3关".</summary>
    int Level
    {
        get
        {
            var levelText = play.Texts.First(text => text.StartsWith('第'));
            return int.Parse(levelText[1..^1]);
        }
    }

    /// <summary>Level 11 has eleven balloons, so the child gets one more ball than in the levels before.</summary>
    [Fact]
    public void A_child_who_hits_all_balloons_gets_one_more_balloon_on_a_faster_wheel()
    {
        play.Tap("开始");
        for (var level = 1; level <= 11; level++)
        {
            var ballCount = Math.Max(10, level);
            Assert.Contains($"第{level}关", play.Texts);
            Assert.Contains($"剩余子弹：{ballCount}", play.Texts);
            Assert.Equal(level, Balloons.Count);
            for (var shot = 1; shot <= level; shot++)
            {
                play.Until(() => Balloons.Exists(balloon => WillBeHit(balloon)));
                var isReloading = shot % 6 == 0;
                play.Tap(Key.Space).Wait(isReloading ? 2.1f : 0.4f);
                Assert.Equal(level - shot, Balloons.Count);
            }
            play.Wait(1.4f).Tap("下一关");
        }
    }

    [Fact]
    public void The_gun_reloads_after_six_shots_and_the_last_ball_has_time_to_win()
    {
        // Whenever the test shoots, the only balloon of the first level is somewhere else, so all ten balls miss it.
        play.Tap("开始").Wait(1.5f);
        Shoot(6);
        Assert.Equal(6, Balls.Count);

        // Taps have no effect for two seconds.
        play.Tap(Sky).Wait(1.8f).Tap(Sky);
        Assert.Contains("剩余子弹：4", play.Texts);
        play.Wait(0.2f);
        Shoot(4);
        play.Wait(0.4f);
        Assert.Single(Balloons);

        // The round ends half a second after the last shot, and the result page opens later.
        play.Wait(0.2f).Tap(Sky); // This tap has no effect, because no balls are left.
        Assert.DoesNotContain("子弹用完了", play.Texts);
        play.Wait(1.4f);
        Assert.Contains("子弹用完了", play.Texts);

        play.Tap("再玩一次").Tap(Sky);
        Assert.Contains("剩余子弹：9", play.Texts);
    }

    void Shoot(int shots)
    {
        for (var i = 0; i < shots; i++) play.Tap(Sky);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: ShootNext, Score: () => Level)
    {
        IsOver = () => play.Texts.Contains("子弹用完了"),
        Seconds = 300,
    };

    void ShootNext(SimulatedChild child)
    {
        var isTimeToShoot = Balloons.Exists(balloon => WillBeHit(balloon, child.Reaction, looksPerSecond: 10));
        if (isTimeToShoot) child.Tap(Key.Space);
    }

    /// <summary>Returns whether a ball that is fired after this delay will hit a balloon.</summary>
    /// <param name="looksPerSecond">
    /// How often the player looks. With few looks, the accepted error is larger, because the player could miss the best moment.
    /// </param>
    bool WillBeHit(sqs1Target balloon, float delay = 0, float looksPerSecond = 60)
    {
        var wheelSpeed = 30 * MathF.Pow(1.2f, Level - 1); // in degrees per second
        var balloonSpeed = wheelSpeed * 2; // see sqs1Target
        var outwards = Vector3.Transform(Vector3.UnitY, balloon.Node.Rotation);
        var angle = MathF.Atan2(outwards.Y, outwards.X) * Angles.ToDegrees;
        var angleAtHit = angle + balloonSpeed * (FlightSeconds + delay);
        // At 0 degrees, the balloon is in front of the gun.
        var error = MathF.Abs(Angles.Difference(0, angleAtHit));
        var angleBetweenLooks = balloonSpeed / looksPerSecond;
        return error < MathF.Max(3, angleBetweenLooks / 2);
    }
}
