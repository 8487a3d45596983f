using Whale.Characters;
using Whale.Engine.Storage;
using Whale.Jumps.WaveHopper;

namespace Whale.Tests.Games;

public class WaveHopperTests
{
    static readonly Vector2 Anywhere = new(1200, 300);

    readonly Play play = Play.Open(new WaveHopperScene()).Tap("开始");

    internal GameTrial GameTrial => new(play, TurnFromDanger, () => Score) { IsOver = () => !Game.IsPlaying };

    GameManager Game => play.Get<GameManager>();
    PlayerController Frog => play.Get<PlayerController>();
    SpawnCubes Staircase => play.Get<SpawnCubes>();
    int Score => ScoreManager.Instance!.Score;

    [Fact]
    public void A_child_who_turns_away_from_danger_lasts_a_minute_and_blind_taps_soon_fall()
    {
        var looking = Enumerable.Range(0, 8).Select(seed => PlayRun(seed, TurnFromDanger)).ToArray();
        Assert.All(looking, points => Assert.InRange(points, 50, 150));
        Assert.InRange(Enumerable.Range(0, 8).Average(seed => PlayRun(seed, child => child.TapBlindly())), 2, 20);
    }

    [Fact]
    public void Every_cube_of_the_staircase_has_an_exit_and_a_row_has_two_holes_at_most()
    {
        for (var row = 0; row < 400; row++)
        {
            Staircase.Continue(row);
            var cubes = Row(row);
            Assert.InRange(cubes.Count(cube => cube.IsVacant), 0, row is < 8 or 11 ? 0 : 2);
            foreach (var cube in cubes.Where(cube => cube.Item != CubeItem.Tree))
            {
                // The frog can't reach the first cube of these two rows, so this cube needs no exit.
                if (row is 7 or 11 && cube == cubes[0]) continue;
                int[] sides = [-1, 1];
                var exits = sides.Count(side => Staircase.CubeAt(cube.Cell + new Cell(side * cube.Leap, -cube.Leap)) is { IsDeadly: false });
                Assert.InRange(exits, cube.Item == CubeItem.Spring ? 2 : 1, 2);
            }
        }
    }

    [Fact]
    public void A_spring_skips_a_row_a_tap_turns_the_next_hop_and_a_star_fills_all_holes()
    {
        var spring = PutBeforeFrog(CubeItem.Spring);
        play.Wait(1.2f).Tap(Anywhere);
        Assert.Equal((0, spring.Cell + new Cell(2, -2)), (Score, Frog.Next));
        WaitForScore(1);
        PutBeforeFrog(CubeItem.Refill);
        Assert.NotEmpty(Holes);
        WaitForScore(2);
        Assert.Empty(Holes);
        Assert.Equal(spring.Cell + new Cell(3, -3), Frog.Next);
    }

    [Fact]
    public void Each_run_starts_afresh_however_the_last_one_ended()
    {
        for (var round = 0; round < 3; round++)
        {
            play.Wait(1.5f + 0.3f * round).Tap(Key.Escape).Wait(0.5f).Tap(Key.Enter).Wait(0.3f);
            Assert.Equal((0, new Cell(0, -1), 20), (Score, Frog.Next, play.World.FindAll<CubeWave>().Count));
            play.Until(() => !Game.IsPlaying);
            play.Wait(1.5f).Tap(Key.Space).Wait(0.3f);
            Assert.Equal((true, 0, new Cell(0, -1)), (Game.IsPlaying, Score, Frog.Next));
        }
    }

    /// <summary>The game has a single switch for all sounds, so the child couldn't switch the music on again.</summary>
    [Fact]
    public void Music_that_was_disabled_in_another_game_still_plays_here()
    {
        var settings = new Settings(new MemorySettings());
        settings.Set("MusicPreference", 0);
        Assert.Equal(1, Play.Open(new WaveHopperScene(), settings).World.Sound.Music.Volume);
    }

    IEnumerable<TheTerrian> Holes => play.World.FindAll<TheTerrian>().Where(cube => cube.IsVacant);

    /// <summary>Puts an object on the cube to which the frog will hop next.</summary>
    TheTerrian PutBeforeFrog(CubeItem load)
    {
        var cube = Staircase.CubeAt(Frog.Next)!;
        cube.TakeItem();
        cube.Put(load);
        return cube;
    }

    void WaitForScore(int score)
    {
        for (var frame = 0; Score < score && frame < 300; frame++) play.Frames(1);
        Assert.Equal(score, Score);
    }

    List<TheTerrian> Row(int row) =>
        [.. Enumerable.Range(-20, 40).Select(x => Staircase.CubeAt(new(x, -row))).OfType<TheTerrian>()];

    void TurnFromDanger(SimulatedChild child)
    {
        if (Staircase.CubeAt(Frog.Next) is not { IsDeadly: false }) child.Tap(Anywhere);
    }

    /// <summary>Plays a run of at most three minutes, and starts the next one. Returns the score of the finished run.</summary>
    int PlayRun(int seed, Action<SimulatedChild> want)
    {
        var child = new SimulatedChild(play, seed);
        child.Play(180, () => want(child), until: () => !Game.IsPlaying);
        var points = Score;
        play.Wait(1.5f).Tap(Key.R);
        return points;
    }
}
