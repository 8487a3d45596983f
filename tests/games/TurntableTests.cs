using Whale.Shooters.Turntable;

namespace Whale.Tests.Games;

public class TurntableTests
{
    const float FlightSeconds = 0.14f;

    static readonly Vector2 Sky = new(1500, 900);

    readonly Play play = Play.Open(new TurntableScene());

    List<sqs1Target> Targets => play.World.FindAll<sqs1Target>();
    List<sqs1Bullet> Bullets => play.World.FindAll<sqs1Bullet>();

    int Level => int.Parse(play.Texts.First(text => text.StartsWith('第'))[1..^1]);

    internal GameTrial GameTrial => new(play.Tap("开始"), ShootNext, () => Level) { IsOver = () => play.Texts.Contains("子弹用完了"), Seconds = 300 };

    /// <summary>Level 11 has eleven targets, so the child gets one more bullet than in the levels before.</summary>
    [Fact]
    public void A_child_who_hits_all_targets_gets_one_more_on_a_faster_wheel()
    {
        play.Tap("开始");
        for (var level = 1; level <= 11; level++)
        {
            Assert.Contains($"第{level}关", play.Texts);
            Assert.Contains($"剩余子弹：{Math.Max(10, level)}", play.Texts);
            Assert.Equal(level, Targets.Count);
            for (var shots = 1; Targets.Count > 0; shots++)
            {
                play.Until(() => Targets.Exists(target => IsComing(target)));
                play.Tap(Key.Space).Wait(shots % 6 == 0 ? 2.1f : 0.4f);
                Assert.Equal(level - shots, Targets.Count);
            }
            play.Wait(1.4f).Tap("下一关");
        }
    }

    [Fact]
    public void The_gun_reloads_after_six_shots_and_the_last_bullet_has_time_to_win()
    {
        play.Tap("开始").Wait(1.5f);
        for (var shot = 1; shot <= 6; shot++) play.Tap(Sky);
        Assert.Equal(6, Bullets.Count);
        play.Tap(Sky).Wait(1.8f).Tap(Sky);
        Assert.Contains("剩余子弹：4", play.Texts);
        play.Wait(0.2f);
        for (var shot = 7; shot <= 10; shot++) play.Tap(Sky);
        play.Wait(0.4f);
        Assert.Single(Targets);
        play.Wait(0.2f).Tap(Sky);
        Assert.DoesNotContain("子弹用完了", play.Texts);
        play.Wait(1.4f);
        Assert.Contains("子弹用完了", play.Texts);
        play.Tap("再玩一次").Tap(Sky);
        Assert.Contains("剩余子弹：9", play.Texts);
    }

    void ShootNext(SimulatedChild child)
    {
        if (Targets.Exists(target => IsComing(target, child.Reaction, looksPerSecond: 10))) child.Tap(Key.Space);
    }

    /// <summary>Returns whether a bullet that is fired after this delay will hit a target.</summary>
    bool IsComing(sqs1Target target, float delay = 0, float looksPerSecond = 60)
    {
        var speed = 60 * MathF.Pow(1.2f, Level - 1);
        var up = Vector3.Transform(Vector3.UnitY, target.Node.Rotation);
        var angle = MathF.Atan2(up.Y, up.X) * Angles.ToDegrees;
        return MathF.Abs(Angles.Difference(0, angle + speed * (FlightSeconds + delay))) < MathF.Max(3, speed / looksPerSecond / 2);
    }
}
