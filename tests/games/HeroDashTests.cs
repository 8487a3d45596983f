using Whale.Runners.HeroDash;

namespace Whale.Tests.Games;

public class HeroDashTests
{
    const float LongestRun = 180;

    readonly Play play = Play.Open(new HeroDashScene()).Tap("开始游戏");

    xqcMainGameManager Game => play.Get<xqcMainGameManager>();
    xqcHero Hero => play.Get<xqcHero>();

    internal GameTrial GameTrial => new(play.Wait(3.1f), PassObstacles, () => Game.CurrentDistance) { IsOver = () => !Hero.IsAlive, Seconds = LongestRun };

    [Fact]
    public void A_child_who_looks_gets_far_and_waiting_or_blind_taps_dont()
    {
        Assert.InRange(PlayRuns(PassObstacles), 800, 3000);
        Assert.InRange(PlayRuns(_ => { }), 10, 50);
        Assert.InRange(PlayRuns(child => child.TapBlindly()), 10, 100);
        foreach (var key in (Key[])[Key.Up, Key.Down, Key.Space]) Assert.InRange(PlayRuns(child => child.Hammer(key)), 10, 200);
    }

    [Fact]
    public void Even_a_quick_childs_run_ends_after_a_few_minutes()
    {
        play.Wait(3.1f);
        var child = new SimulatedChild(play, delay: SimulatedChild.GoodDelay);
        Assert.InRange(child.Play(900, () => PassObstacles(child), until: () => !Hero.IsAlive), 180, 420);
    }

    [Fact]
    public void The_hero_jumps_dives_and_dashes()
    {
        Game.difficultyConfigAssets = [new(0, 1, [])];
        Game.obstacleGenerator.Obstacles = [];
        Game.obstacleGenerator.ResetGenerator();
        play.Wait(3.1f);
        foreach (var (key, least, most) in new[] { (Key.Up, 2.6f, 3), (Key.Down, -1.1f, -0.9f) })
        {
            play.Tap(key);
            var farthest = 0f;
            play.Until(() => Height() == 0, () =>
            {
                if (MathF.Abs(Height()) > MathF.Abs(farthest)) farthest = Height();
                play.Frames(1);
            });
            Assert.InRange(farthest, least, most);
        }
        var start = Game.CurrentDistance;
        play.Tap(Key.Space);
        play.Until(() => !Hero.IsDashing);
        Assert.InRange(Game.CurrentDistance - start, 19, 21);

        float Height() => MathF.Round(Hero.Node.Position2D.Y, 3);
    }

    [Fact]
    public void A_run_continues_once_after_a_crash_and_the_record_is_saved()
    {
        var distances = new List<float>();
        foreach (var again in new[] { "接着游", "再试一次", "接着游" })
        {
            play.Wait(3.1f);
            play.Until(() => !Hero.IsAlive);
            distances.Add(Game.CurrentDistance);
            Assert.True(play.Wait(1.5f).World.FindVisible(again));
            Assert.Contains($"游了 {MathF.Floor(Game.CurrentDistance)} 米", play.Texts);
            play.Tap(again);
        }
        Assert.True(distances[1] > distances[0] + 10);
        Assert.Equal(distances[0], distances[2], 5f);
        Assert.Equal(MathF.Floor(distances[1]), play.World.Settings.GetFloat("record"));
    }

    [Fact]
    public void Disabled_sound_stays_disabled_the_next_time()
    {
        play.Tap(Key.P).Tap("声音");
        Assert.Equal(0, play.World.Settings.GetInt("sound", 1));
        Assert.Equal(0, Play.Open(new HeroDashScene(), play.World.Settings).World.Sound.Volume);
    }

    /// <summary>Lets the child jump over rocks, dive under buoys and dash through ice.</summary>
    void PassObstacles(SimulatedChild child)
    {
        if (Hero.IsDashing) return;
        var speed = xqcHero.runningSpeed * Hero.SpeedCoefficient;
        var here = Hero.Node.Position2D.X + speed * child.Reaction;
        if (play.World.FindAll<BoxCollider2D>().Where(collider => collider.Node.Position2D.X > here).MinBy(collider => collider.Node.Position2D.X) is not { } next) return;
        var (key, reach) = next.Node.Name switch
        {
            "Rock" => (Key.Up, (speed + 4.5f) * 0.41f),
            "Buoy" => (Key.Down, (speed + 5) * 0.25f),
            _ => (Key.Space, 8),
        };
        if (next.Node.Position2D.X - here < reach) child.Tap(key);
    }

    /// <summary>Plays several runs and returns their mean distance.</summary>
    float PlayRuns(Action<SimulatedChild> want)
    {
        const int runs = 6;
        var distance = 0f;
        for (var run = 0; run < runs; run++)
        {
            play.Wait(3.1f);
            var child = new SimulatedChild(play, seed: run);
            child.Play(LongestRun, () => want(child), until: () => !Hero.IsAlive);
            distance += Game.CurrentDistance / runs;
            if (Hero.IsAlive) play.Tap(Key.P).Tap("重新开始");
            else play.Wait(10.8f).Tap("再试一次");
        }
        return distance;
    }
}
