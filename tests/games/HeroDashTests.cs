using Whale.Runners.HeroDash;

namespace Whale.Tests.Games;

public class HeroDashTests
{
    /// <summary>Maximum duration of a simulated run, in seconds.</summary>
    const float LongestRun = 180;

    /// <summary>Seconds until the numbers 3, 2, 1 are gone and the hero starts.</summary>
    const float CountdownSeconds = 3.1f;

    readonly Play play = Play.Open(new HeroDashScene()).Tap("开始游戏");

    xqcMainGameManager Game => play.Get<xqcMainGameManager>();
    xqcHero Hero => play.Get<xqcHero>();

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() =>
        new(play.Wait(CountdownSeconds), Act: PassObstacles, Score: () => Game.CurrentDistance)
        {
            IsOver = () => !Hero.IsAlive,
            Seconds = LongestRun,
        };

    [Fact]
    public void A_child_who_looks_gets_far_and_waiting_or_blind_taps_dont()
    {
        Assert.InRange(MeanDistance(PassObstacles), 800, 3000);
        Assert.InRange(MeanDistance(DoNothing), 10, 50);
        Assert.InRange(MeanDistance(child => child.TapBlindly()), 10, 100);
        Assert.InRange(MeanDistance(child => child.Hammer(Key.Up)), 10, 200);
        Assert.InRange(MeanDistance(child => child.Hammer(Key.Down)), 10, 200);
        Assert.InRange(MeanDistance(child => child.Hammer(Key.Space)), 10, 200);

        static void DoNothing(SimulatedChild child) { }
    }

    /// <summary>Plays several runs and returns their mean distance.</summary>
    float MeanDistance(Action<SimulatedChild> act)
    {
        const int runs = 6;
        // The offer to continue appears after 1.3 s, waits for 5 s, and then counts down from 4.
        const float secondsUntilResult = 10.8f;
        var totalDistance = 0f;
        for (var run = 0; run < runs; run++)
        {
            play.Wait(CountdownSeconds);
            var child = new SimulatedChild(play, seed: run);
            child.Play(LongestRun, () => act(child), until: () => !Hero.IsAlive);
            totalDistance += Game.CurrentDistance;
            if (Hero.IsAlive) play.Tap(Key.P).Tap("重新开始");
            else play.Wait(secondsUntilResult).Tap("再试一次");
        }
        return totalDistance / runs;
    }

    /// <summary>Lets the child jump over rocks, dive under buoys and dash through ice.</summary>
    void PassObstacles(SimulatedChild child)
    {
        if (Hero.IsDashing) return;
        var speed = xqcHero.runningSpeed * Hero.SpeedCoefficient;
        // Position of the hero by the time the child reacts.
        var heroX = Hero.Node.Position2D.X + speed * child.Reaction;
        var obstacles = play.World.FindAll<BoxCollider2D>().Select(collider => collider.Node);
        var obstaclesAhead = obstacles.Where(obstacle => obstacle.Position2D.X > heroX);
        if (obstaclesAhead.MinBy(obstacle => obstacle.Position2D.X) is not { } next) return;

        // At this distance from the obstacle, the key gets the hero past it. The hero is faster during a jump or a dive.
        var (key, distance) = next.Name switch
        {
            "Rock" => (Key.Up, DistanceToTurningPoint(extraSpeed: 4.5f, secondsUntilTurn: 0.41f)),
            "Buoy" => (Key.Down, DistanceToTurningPoint(extraSpeed: 5, secondsUntilTurn: 0.25f)),
            _ => (Key.Space, 8),
        };
        if (next.Position2D.X - heroX < distance) child.Tap(key);

        // Returns how far the hero swims until a jump or a dive is farthest from the surface. That should happen at the obstacle.
        float DistanceToTurningPoint(float extraSpeed, float secondsUntilTurn) => (speed + extraSpeed) * secondsUntilTurn;
    }

    [Fact]
    public void Even_a_quick_childs_run_ends_after_a_few_minutes()
    {
        play.Wait(CountdownSeconds);
        var child = new SimulatedChild(play, delay: SimulatedChild.GoodDelay);
        var seconds = child.Play(900, () => PassObstacles(child), until: () => !Hero.IsAlive);
        Assert.InRange(seconds, 180, 420);
    }

    [Fact]
    public void The_hero_jumps_dives_and_dashes()
    {
        RemoveObstacles();
        play.Wait(CountdownSeconds);
        Assert.InRange(FarthestY(Key.Up), 2.6f, 3);
        Assert.InRange(FarthestY(Key.Down), -1.1f, -0.9f);

        var dashStart = Game.CurrentDistance;
        play.Tap(Key.Space);
        play.Until(() => !Hero.IsDashing);
        Assert.InRange(Game.CurrentDistance - dashStart, 19, 21);
    }

    void RemoveObstacles()
    {
        Game.difficultyConfigAssets = [new(distanceToReachToUnlockThisDifficulty: 0, speedCoefficient: 1, obstacles: [])];
        Game.obstacleGenerator.Obstacles = [];
        Game.obstacleGenerator.ResetGenerator();
    }

    /// <summary>Presses a key, and returns the hero's farthest position from the water's surface. It is negative under water.</summary>
    float FarthestY(Key key)
    {
        play.Tap(key); // The hero has left the surface now, so it can wait for the return.
        var farthestY = 0f;
        play.Until(() => HeroY() == 0, () =>
        {
            if (MathF.Abs(HeroY()) > MathF.Abs(farthestY)) farthestY = HeroY();
            play.Frames(1);
        });
        return farthestY;

        float HeroY() => MathF.Round(Hero.Node.Position2D.Y, 3);
    }

    [Fact]
    public void A_run_continues_once_after_a_crash_and_the_record_is_saved()
    {
        var firstDistance = CrashAndTap("接着游");
        var secondDistance = CrashAndTap("再试一次");
        Assert.True(secondDistance > firstDistance + 10);

        // The next run starts from the beginning, and can be continued once again.
        var thirdDistance = CrashAndTap("接着游");
        Assert.Equal(firstDistance, thirdDistance, 5f);
        Assert.Equal(MathF.Floor(secondDistance), play.World.Settings.GetFloat("record"));
    }

    /// <summary>Waits until the hero crashes, taps a button on the next page, and returns the distance.</summary>
    float CrashAndTap(string button)
    {
        play.Wait(CountdownSeconds);
        play.Until(() => !Hero.IsAlive);
        var distance = Game.CurrentDistance;
        play.Wait(1.5f);
        Assert.Contains($"游了 {MathF.Floor(distance)} 米", play.Texts);
        play.Tap(button);
        return distance;
    }

    [Fact]
    public void Disabled_sound_stays_disabled_the_next_time()
    {
        play.Tap(Key.P).Tap("声音");
        Assert.Equal(0, play.World.Settings.GetInt("sound", 1));
        var nextPlay = Play.Open(new HeroDashScene(), play.World.Settings);
        Assert.Equal(0, nextPlay.World.Sound.Volume);
    }
}
