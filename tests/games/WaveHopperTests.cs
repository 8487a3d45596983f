using Whale.Characters;
using Whale.Engine.Storage;
using Whale.Jumps.WaveHopper;

namespace Whale.Tests.Games;

public class WaveHopperTests
{
    /// <summary>Any point of the screen that is outside the buttons.</summary>
    static readonly Vector2 ScreenPoint = new(1200, 300);

    /// <summary>Cell in which the first hop of a run ends. The frog begins at (1, 0), and hops down to the left.</summary>
    static readonly Cell FirstTarget = new(0, -1);

    readonly Play play = Play.Open(new WaveHopperScene()).Tap("开始");

    static int Score => ScoreManager.Instance!.Score;
    GameManager Game => play.Get<GameManager>();
    PlayerController Frog => play.Get<PlayerController>();
    SpawnCubes Staircase => play.Get<SpawnCubes>();
    IEnumerable<TheTerrian> Holes => play.World.FindAll<TheTerrian>().Where(cube => cube.IsVacant);

    [Fact]
    public void A_child_who_turns_away_from_danger_lasts_a_minute_and_blind_taps_soon_fall()
    {
        var looking = PlayRuns(TurnFromDanger);
        var tappingBlindly = PlayRuns(child => child.TapBlindly());
        Assert.All(looking, score => Assert.InRange(score, 50, 150));
        Assert.InRange(tappingBlindly.Average(), 2, 20); // The start is easy, so even a blind player gets a few points.
    }

    /// <summary>Returns the scores of eight runs.</summary>
    int[] PlayRuns(Action<SimulatedChild> act) => [.. Enumerable.Range(0, 8).Select(seed => PlayRun(seed, act))];

    /// <summary>Plays a run of at most three minutes, and starts the next one. Returns the score of the finished run.</summary>
    int PlayRun(int seed, Action<SimulatedChild> act)
    {
        var child = new SimulatedChild(play, seed);
        child.Play(180, () => act(child), until: () => !Game.IsPlaying);
        var score = Score;
        play.Wait(1.5f).Tap(Key.R);
        return score;
    }

    [Fact]
    public void Every_cube_of_the_staircase_has_an_exit_and_a_row_has_two_holes_at_most()
    {
        for (var row = 0; row < 400; row++)
        {
            Staircase.ExtendBelow(row);
            var cubes = CubesOf(row);
            // The first eight rows have no holes. Row 11 has none either, which makes the start easier.
            var isFull = row is < 8 or 11;
            var maxHoleCount = isFull ? 0 : 2;
            Assert.InRange(cubes.Count(cube => cube.IsVacant), 0, maxHoleCount);

            foreach (var cube in cubes)
            {
                // Rows 7 and 11 are ten cubes long and shifted to the left. The row below each of them has only eight cubes, and none of
                // these is next to the leftmost cube above. The frog can't get that far to the left.
                var isUnreachable = row is 7 or 11 && cube == cubes[0];
                // The frog never hops on from a cactus, so a cactus needs no exit. A hole needs one, because a star may fill the hole.
                if (isUnreachable || cube.Item == CubeItem.Cactus) continue;
                var minExitCount = cube.Item == CubeItem.Spring ? 2 : 1;
                Assert.InRange(ExitCount(cube), minExitCount, 2);
            }
        }
    }

    List<TheTerrian> CubesOf(int row)
    {
        var cubes = Enumerable.Range(-20, 40).Select(x => Staircase.CubeAt(new(x, -row)));
        return [.. cubes.OfType<TheTerrian>()];
    }

    /// <summary>The frog can hop from each cube to two others. Returns how many of these are safe.</summary>
    int ExitCount(TheTerrian cube)
    {
        var left = cube.Cell + new Cell(-cube.Leap, -cube.Leap);
        var right = cube.Cell + new Cell(cube.Leap, -cube.Leap);
        return new[] { left, right }.Count(IsSafe);
    }

    [Fact]
    public void A_spring_skips_a_row_a_tap_turns_the_next_hop_and_a_star_fills_all_holes()
    {
        var spring = PutBeforeFrog(CubeItem.Spring);
        // This tap comes during the hop to the spring. It already changes the direction of the leap from the spring.
        play.Wait(1.2f).Tap(ScreenPoint);
        Assert.Equal(0, Score);
        // Next changes as soon as the frog takes off. So during the hop to the spring, it is already the cell after the leap.
        var cellAfterLeap = spring.Cell + new Cell(2, -2);
        Assert.Equal(cellAfterLeap, Frog.Next);

        WaitForScore(1);
        PutBeforeFrog(CubeItem.Star);
        Assert.NotEmpty(Holes);

        WaitForScore(2);
        Assert.Empty(Holes);
        // The hop after the leap goes down by one row again.
        Assert.Equal(cellAfterLeap + new Cell(1, -1), Frog.Next);
    }

    /// <summary>Puts an object on the cube to which the frog will hop next.</summary>
    TheTerrian PutBeforeFrog(CubeItem item)
    {
        var cube = Staircase.CubeAt(Frog.Next)!;
        cube.TakeItem();
        cube.Put(item);
        return cube;
    }

    void WaitForScore(int score)
    {
        for (var frame = 0; Score < score && frame < 300; frame++) play.Frames(1);
        Assert.Equal(score, Score);
    }

    [Fact]
    public void The_frog_bounces_back_from_a_cactus_even_after_a_tap_during_the_hop()
    {
        PutBeforeFrog(CubeItem.Cactus);
        play.Wait(1.2f).Tap(ScreenPoint);
        play.Until(() => !Game.IsPlaying);
        // The first hop goes to the left, so the frog bounces to the right.
        var bounceDistance = Frog.theBallSprite.Node.LocalPosition2D.X;
        Assert.InRange(bounceDistance, 0.5f, 1);
    }

    [Fact]
    public void Each_run_starts_afresh_however_the_last_one_ended()
    {
        // Leaves the run at different moments of a hop.
        foreach (var secondsToEscape in new[] { 1.5f, 1.8f, 2.1f })
        {
            play.Wait(secondsToEscape).Tap(Key.Escape).Wait(0.5f);
            play.Tap(Key.Enter).Wait(0.3f);
            AssertRunStartsAfresh();
            // No rows of the previous run are left.
            const int rowsOfStaircase = 20;
            Assert.Equal(rowsOfStaircase, play.World.FindAll<CubeWave>().Count);

            play.Until(() => !Game.IsPlaying).Wait(1.5f);
            play.Tap(Key.Space).Wait(0.3f);
            AssertRunStartsAfresh();
        }
    }

    /// <summary>
    /// Other games have a switch for the music alone. This game ignores it, because it has only one switch for all sounds, with which the
    /// child couldn't enable the music again.
    /// </summary>
    [Fact]
    public void Music_that_was_disabled_in_another_game_still_plays_here()
    {
        var settings = new Settings(new MemorySettings());
        settings.Set("MusicPreference", 0);
        var newPlay = Play.Open(new WaveHopperScene(), settings);
        Assert.Equal(1, newPlay.World.Sound.Music.Volume);
    }

    void AssertRunStartsAfresh()
    {
        Assert.True(Game.IsPlaying);
        Assert.Equal(0, Score);
        Assert.Equal(FirstTarget, Frog.Next);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: TurnFromDanger, Score: () => Score) { IsOver = () => !Game.IsPlaying };

    void TurnFromDanger(SimulatedChild child)
    {
        if (!IsSafe(Frog.Next)) child.Tap(ScreenPoint);
    }

    bool IsSafe(Cell cell) => Staircase.CubeAt(cell) is { IsDeadly: false };
}
