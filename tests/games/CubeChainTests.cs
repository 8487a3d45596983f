using Whale.PlacementPuzzles.CubeChain;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class CubeChainTests
{
    readonly Play play = Play.Open(new CubeChainScene()).Tap("开始").Wait(0.5f);

    GameController Game => play.Get<GameController>();

    /// <summary>Distance if no path leads to the star.</summary>
    const int Cut = 1000;

    /// <summary>Returns the number of steps from a cell to the star, on the shortest path around the caterpillar and the thorns.</summary>
    int DistanceFrom(Cell cell, CubeMap map)
    {
        var (seen, queue) = (new HashSet<Cell> { cell }, new Queue<(Cell, int)>([(cell, 0)]));
        while (queue.TryDequeue(out var now))
        {
            if (now.Item1 == map.Star) return now.Item2;
            foreach (var side in new[] { Cell.Up, Cell.Down, Cell.Left, Cell.Right })
                if (now.Item1 + side is var next && Game.IsPositionEmpty(next) && !map.IsThorn(next) && seen.Add(next)) queue.Enqueue((next, now.Item2 + 1));
        }
        return Cut;
    }

    internal GameTrial GameTrial => new(play.Wait(1), Grow, () => Game.levels.Next) { Seconds = 300 };

    (Cell Marker, int Looks) seen;

    /// <summary>Builds a path of cubes towards the star.</summary>
    void Grow(SimulatedChild child)
    {
        seen = Game.Marker == seen.Marker ? (seen.Marker, seen.Looks + 1) : (Game.Marker, 0);
        var map = CubeMap.Of(Game.levels.Current);
        // Seconds until the marker moves to another cell. The value becomes negative if no other cell is free.
        var remaining = GameController.cubeChangePlaceSpeed - seen.Looks * 0.1f;
        if (!Game.IsPlaying || remaining > 0 && remaining < child.Reaction || map.IsThorn(seen.Marker)) return;
        var distance = DistanceFrom(Game.Head, map);
        if (DistanceFrom(seen.Marker, map) < distance || distance == Cut) child.Tap(new Vector2(1200, 400));
    }

    [Fact]
    public void A_child_who_waits_for_the_right_side_wins_all_levels()
    {
        var child = new SimulatedChild(play);
        play.Wait(1);
        for (var level = 1; level <= CubeMap.Count; level++)
        {
            Assert.Contains($"Level {level}", play.Texts);
            Assert.InRange(child.Play(150, () => Grow(child), until: () => Game.levels.IsWon(level)), 3, 60);
            play.Wait(2);
        }
    }

    [Fact]
    public void Blind_taps_end_in_thorns_or_a_knot_and_the_level_restarts()
    {
        Game.levels.Play(4);
        new SimulatedChild(play).Play(60, () => { if (play.World.Time.Frame % 30 == 0) play.Tap(Key.Space); });
        Assert.False(Game.levels.IsWon(4));
        Assert.True(BlindPlayerList.IsBeaten("taps anywhere every 0.8 s", "CubeChain"));
        play.Tap(Key.Escape).Wait(5);
        Assert.Contains("1", play.Texts);
        Assert.False(Game.IsPlaying);
    }
}
