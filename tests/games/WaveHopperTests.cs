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
    List<int> PlayRuns(Action<SimulatedChild> act)
    {
        var scores = new List<int>();
        for (var seed = 0; seed < 8; seed++) scores.Add(PlayRun(seed, act));
        return scores;
    }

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
    public void A_row_has_two_holes_at_most_and_the_first_eight_rows_have_none()
    {
        for (var row = 0; row < 400; row++)
        {
            Staircase.ExtendBelow(row);
            var holeCount = CubesOf(row).Count(cube => cube.IsVacant);
            var isComplete = row < 8 || row == 11; // Row 11 has no holes either, which makes the start easier.
            Assert.InRange(holeCount, 0, isComplete ? 0 : 2);
        }
    }

    List<TheTerrian> CubesOf(int row)
    {
        var cubes = Enumerable.Range(-20, 40).Select(x => Staircase.CubeAt(new(x, -row)));
        return [.. cubes.OfType<TheTerrian>()];
    }

    [Fact]
    public void The_frog_can_leave_every_cube_without_falling()
    {
        for (var row = 0; row < 400; row++)
        {
            Staircase.ExtendBelow(row);
            var cubes = CubesOf(row);
            // The leftmost cube of these two rows has no exit, but the frog can't get there.
            if (row is 7 or 11) cubes.RemoveAt(0);
            // A cactus needs no exit, because the frog never hops on from there. Holes stay in the list, because a star may fill them.
            cubes.RemoveAll(cube => cube.Item == CubeItem.Cactus);

            foreach (var cube in cubes)
            {
                // Springs are easier: both cubes to which the frog can leap are safe.
                var minExitCount = cube.Item == CubeItem.Spring ? 2 : 1;
                Assert.InRange(ExitCount(cube), minExitCount, 2);
            }
        }
    }

    /// <summary>The frog can hop from each cube to two others. Returns how many of these are safe.</summary>
    int ExitCount(TheTerrian cube)
    {
        var left = cube.Cell + new Cell(-cube.Leap, -cube.Leap);
        var right = cube.Cell + new Cell(cube.Leap, -cube.Leap);
        return new[] { left, right }.Count(IsSafe);
    }

    [Fact]
    public void A_spring_skips_a_row_and_a_tap_before_it_turns_the_leap()
    {
        var spring = PutBeforeFrog(CubeItem.Spring);
        play.Wait(1.2f).Tap(ScreenPoint); // The frog is on its way to the spring.
        Assert.Equal(0, Score);
        // The frog hasn't reached the spring yet, but Next is already the cell after it.
        var cellAfterLeap = spring.Cell + new Cell(2, -2);
        Assert.Equal(cellAfterLeap, Frog.Next);

        // The hop after the leap goes down by one row again, unless there is another spring.
        Staircase.CubeAt(cellAfterLeap)!.TakeItem();
        WaitForScore(2);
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
        play.Until(() => Score >= score);
        Assert.Equal(score, Score);
    }

    [Fact]
    public void A_star_fills_all_holes()
    {
        PutBeforeFrog(CubeItem.Star);
        Assert.NotEmpty(Holes);
        WaitForScore(1); // The frog has reached the star.
        Assert.Empty(Holes);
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
            Assert.Contains("再试一次", play.Texts); // on the result page
            var position = Frog.Node.Position;
            play.Wait(0.5f);
            Assert.Equal(position, Frog.Node.Position);

            play.Tap(Key.Escape).Wait(0.5f);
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

    void AssertRunStartsAfresh()
    {
        Assert.True(Game.IsPlaying);
        Assert.Equal(0, Score);
        Assert.Equal(FirstTarget, Frog.Next);
    }

    /// <summary>
    /// Other games have a switch for the music alone. Here, the child couldn't enable the music again, because this game has only a switch
    /// for all sounds.
    /// </summary>
    [Fact]
    public void Music_that_was_disabled_in_another_game_still_plays_here()
    {
        var settings = new Settings(new MemorySettings());
        settings.Set("MusicPreference", 0);
        var newPlay = Play.Open(new WaveHopperScene(), settings);
        Assert.Equal(1, newPlay.World.Sound.Music.Volume);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: TurnFromDanger, Score: () => Score)
    {
        IsOver = () => !Game.IsPlaying,
    };

    void TurnFromDanger(SimulatedChild child)
    {
        if (!IsSafe(Frog.Next)) child.Tap(ScreenPoint);
    }

    bool IsSafe(Cell cell) => Staircase.CubeAt(cell) is { IsDeadly: false };
}
