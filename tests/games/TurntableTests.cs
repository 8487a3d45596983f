using Whale.Shooters.Turntable;

namespace Whale.Tests.Games;

public class TurntableTests
{
    /// <summary>A position on the screen without a button. A tap there shoots.</summary>
    static readonly Vector2 Sky = new(1500, 900);

    readonly Play play = Play.Open(new TurntableScene());

    List<sqs1Target> Balloons => play.World.FindAll<sqs1Target>();
    List<sqs1Bullet> Balls => play.World.FindAll<sqs1Bullet>();

    /// <summary>Level 11 has eleven balloons, so the child gets one more ball than in the levels before.</summary>
    [Fact]
    public void A_child_who_hits_all_balloons_gets_one_more_balloon_on_a_faster_wheel()
    {
        const int shotsBeforeReloading = 6;
        var player = new TurntablePlayer(play);
        play.Tap("开始");
        for (var level = 1; level <= 11; level++)
        {
            var ballCount = Math.Max(10, level);
            Assert.Contains($"第{level}关", play.Texts);
            Assert.Contains($"剩余子弹：{ballCount}", play.Texts);
            Assert.Equal(level, Balloons.Count);
            for (var shot = 1; shot <= level; shot++)
            {
                play.Until(() => player.WillHit());
                var isReloading = shot % shotsBeforeReloading == 0;
                play.Tap(Key.Space).Wait(isReloading ? 2.1f : 0.4f);
                Assert.Equal(level - shot, Balloons.Count);
            }
            play.Wait(1.4f).Tap("下一关");
        }
    }

    [Fact]
    public void After_six_shots_the_gun_reloads_for_two_seconds()
    {
        StartWithBalloonOutOfReach();
        Shoot(6);
        Assert.Equal(6, Balls.Count);

        play.Tap(Sky).Wait(1.8f).Tap(Sky); // Both taps have no effect.
        Assert.Contains("剩余子弹：4", play.Texts);
        play.Wait(0.2f).Tap(Sky);
        Assert.Contains("剩余子弹：3", play.Texts);
    }

    [Fact]
    public void A_hand_that_rests_on_the_button_doesnt_block_taps_beside_it()
    {
        StartWithBalloonOutOfReach();
        play.Touch(1, play.Get<sqs1GunController>().sqsFireButton).Wait(1); // This fires the first ball.
        play.Touch(2, Sky);
        Assert.Contains("剩余子弹：8", play.Texts);
    }

    /// <summary>Starts the first level, and waits until its only balloon is so far from the gun that the next ten balls miss it.</summary>
    void StartWithBalloonOutOfReach() => play.Tap("开始").Wait(1.5f);

    void Shoot(int shots)
    {
        for (var i = 0; i < shots; i++) play.Tap(Sky);
    }

    [Fact]
    public void The_last_ball_has_time_to_win_before_the_round_ends()
    {
        StartWithBalloonOutOfReach();
        Shoot(6);
        play.Wait(2.1f); // until the gun has reloaded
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

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial()
    {
        var player = new TurntablePlayer(play.Tap("开始"));
        return new(play, Act: player.ShootNext, Score: () => player.Level)
        {
            IsOver = () => play.Texts.Contains("子弹用完了"),
            Seconds = 300,
        };
    }
}
