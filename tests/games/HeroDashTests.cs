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

    [Fact]
    public void A_child_who_looks_gets_far_and_waiting_or_blind_taps_dont()
    {
        var looking = MeanDistance(new HeroDashPlayer(play).PassObstacles);
        Assert.InRange(looking, 800, 3000);

        var waiting = MeanDistance(_ => { });
        Assert.InRange(waiting, 10, 50);

        var tappingBlindly = MeanDistance(child => child.TapBlindly());
        Assert.InRange(tappingBlindly, 10, 100);

        foreach (var key in new[] { Key.Up, Key.Down, Key.Space })
        {
            var hammering = MeanDistance(child => child.Hammer(key));
            Assert.InRange(hammering, 10, 200);
        }
    }

    /// <summary>Plays several runs and returns their mean distance.</summary>
    float MeanDistance(Action<SimulatedChild> act)
    {
        const int runs = 6;
        var totalDistance = 0f;
        for (var run = 0; run < runs; run++)
        {
            play.Wait(CountdownSeconds);
            var child = new SimulatedChild(play, seed: run);
            child.Play(LongestRun, () => act(child), until: () => !Hero.IsAlive);
            totalDistance += Game.CurrentDistance;
            StartNextRun();
        }
        return totalDistance / runs;
    }

    void StartNextRun()
    {
        if (Hero.IsAlive)
        {
            play.Tap(Key.P);
            play.Tap("重新开始");
            return;
        }
        // The offer to continue appears after 1.3 s, waits for 5 s, and counts down for 4 s.
        play.Wait(11); // until the result page has opened
        play.Tap("再试一次");
    }

    [Fact]
    public void Even_a_quick_childs_run_ends_after_a_few_minutes()
    {
        play.Wait(CountdownSeconds);
        var player = new HeroDashPlayer(play);
        var child = new SimulatedChild(play, delay: SimulatedChild.GoodDelay);
        var seconds = child.Play(900, () => player.PassObstacles(child), until: () => !Hero.IsAlive);
        Assert.InRange(seconds, 180, 420);
    }

    /// <summary>A slow hero makes short jumps, so the hand has to wait until the hero is close to the rock.</summary>
    [Fact]
    public void The_guide_hand_leads_even_a_slow_hero_over_the_first_rock()
    {
        Hero.runningSpeed /= 2;
        var child = new HandFollower(StartTrial(), playsAlone: false);
        child.Play(seconds: 40);
        const float firstRockX = 47;
        Assert.True(Game.CurrentDistance > firstRockX + 10);
    }

    [Fact]
    public void The_hero_jumps_dives_and_dashes()
    {
        RemoveObstacles();
        play.Wait(CountdownSeconds);
        var topOfJump = FarthestY(Key.Up);
        Assert.InRange(topOfJump, 2.6f, 3);

        var bottomOfDive = FarthestY(Key.Down);
        Assert.InRange(bottomOfDive, -1.1f, -0.9f);

        var dashStart = Game.CurrentDistance;
        play.Tap(Key.Space);
        play.Until(() => !Hero.IsDashing);
        var dashLength = Game.CurrentDistance - dashStart;
        Assert.InRange(dashLength, 19, 21);
    }

    /// <summary>The hero is twice as fast during a dash, so a camera that lags behind would show the next obstacle too late.</summary>
    [Fact]
    public void The_camera_keeps_up_with_a_dash()
    {
        RemoveObstacles();
        play.Wait(CountdownSeconds).Tap(Key.Space).Wait(0.5f);
        Assert.True(Hero.IsDashing);
        var visibleDistance = VisibleArea.Window(play.World).Max.X - Game.CurrentDistance;
        Assert.InRange(visibleDistance, 14, 17);
    }

    void RemoveObstacles()
    {
        Game.difficultyConfigAssets = [new(distanceToReachToUnlockThisDifficulty: 0, speedCoefficient: 1, obstacles: [])];
        Game.obstacleGenerator.ResetGenerator();
    }

    /// <summary>
    /// Lets the hero jump or dive. Returns the position that is farthest from the water's surface, which is at 0. It is negative under
    /// water.
    /// </summary>
    float FarthestY(Key key)
    {
        play.Tap(key); // The hero leaves the surface at once.
        var farthestY = 0f;
        play.Until(() => HeroY() == 0, act: WatchForOneFrame); // until the hero is back at the surface
        return farthestY;

        void WatchForOneFrame()
        {
            if (MathF.Abs(HeroY()) > MathF.Abs(farthestY)) farthestY = HeroY();
            play.Frames(1);
        }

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
        Assert.Equal(firstDistance, thirdDistance, tolerance: 5f);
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
    public void A_run_begins_with_the_easiest_obstacles_even_if_the_last_one_got_far()
    {
        // From 100 units on, only ice blocks come.
        var difficulties = Game.difficultyConfigAssets;
        var iceBlock = difficulties[1].obstacles[1];
        Game.difficultyConfigAssets = [difficulties[0], new(distanceToReachToUnlockThisDifficulty: 100, speedCoefficient: 1, [iceBlock])];
        play.Wait(CountdownSeconds);
        Hero.Node.Position2D = new(200, 0);
        play.Wait(0.5f);

        play.Tap(Key.P).Tap(Key.Escape).Wait(1); // back to the first page
        play.Tap("开始游戏");
        play.Until(() => Game.obstacleGenerator.Next);
        Assert.Equal("Rock", Game.obstacleGenerator.Next!.Name);
    }

    [Fact]
    public void The_foam_of_the_last_run_doesnt_reach_into_the_next_one()
    {
        RemoveObstacles();
        var foamOfFirstRun = FoamAheadAtStart();
        Hero.Node.Position2D = new(300, 0);
        play.Wait(1).Tap(Key.P).Wait(0.5f).Tap("重新开始");
        Assert.Equal(foamOfFirstRun, FoamAheadAtStart(), tolerance: 0.1f);
    }

    /// <summary>Waits for the start. Returns how much red the water ahead of the hero contains: the more foam, the more red.</summary>
    float FoamAheadAtStart()
    {
        const int waveHeight = 15; // The nearest wave hides everything below its crest.
        play.Until(() => Hero.IsAlive).Frames(3);
        var screenshot = play.Screenshot();
        var crestY = (int)play.World.Viewport.ScreenPositionOf(Hero.Node).Y + waveHeight;
        var rowFromTop = screenshot.Height - crestY;
        var firstColumn = screenshot.Width * 3 / 4; // to the right of the text "Start!"
        var columns = Enumerable.Range(firstColumn, screenshot.Width - firstColumn);
        return columns.Average(column => screenshot[column, rowFromTop].R);
    }

    [Fact]
    public void Disabled_sound_stays_disabled_the_next_time()
    {
        play.Tap(Key.P);
        play.Tap("声音");
        Assert.Equal(0, play.World.Settings.GetInt("sound", fallback: 1));

        var nextPlay = Play.Open(new HeroDashScene(), play.World.Settings);
        Assert.Equal(0, nextPlay.World.Sound.Volume);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial()
    {
        play.Wait(CountdownSeconds);
        return new(play, Act: new HeroDashPlayer(play).PassObstacles, Score: () => Game.CurrentDistance)
        {
            IsOver = () => !Hero.IsAlive,
            Seconds = LongestRun,
        };
    }
}
