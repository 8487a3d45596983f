using Whale.PlacementPuzzles.CubeChain;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class CubeChainTests
{
    /// <summary>Distance if no path leads to the star.</summary>
    const int Unreachable = 1000;

    /// <summary>Seconds between two looks of a simulated child.</summary>
    const float LookSeconds = 0.1f;

    readonly Play play = Play.Open(new CubeChainScene()).Tap("开始").Wait(0.5f);

    /// <summary>The marker that the child saw at the last look.</summary>
    Cell seenMarker;

    /// <summary>Number of looks since the marker has moved to <see cref="seenMarker"/>.</summary>
    int looksAtMarker;

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Wait(1), Act: Grow, Score: () => Game.levels.Next) { Seconds = 300 };

    GameController Game => play.Get<GameController>();

    [Fact]
    public void A_child_who_waits_for_the_right_side_wins_all_levels()
    {
        var child = new SimulatedChild(play);
        play.Wait(1);
        for (var level = 1; level <= CubeMap.Count; level++)
        {
            Assert.Contains($"Level {level}", play.Texts);
            var seconds = child.Play(150, () => Grow(child), until: () => Game.levels.IsWon(level));
            Assert.InRange(seconds, 3, 60);
            play.Wait(2);
        }
    }

    [Fact]
    public void Blind_taps_end_in_thorns_or_a_knot_and_the_level_restarts()
    {
        Game.levels.Play(4);
        var child = new SimulatedChild(play);
        child.Play(60, () =>
        {
            var isTimeToTap = play.World.Time.Frame % 30 == 0;
            if (isTimeToTap) play.Tap(Key.Space);
        });
        Assert.False(Game.levels.IsWon(4));
        BlindPlayerList.PlayAndAssertChildWins(game: "CubeChain", againstBlindPlayer: "taps anywhere every 0.8 s");

        play.Tap(Key.Escape).Wait(5);
        Assert.Contains("1", play.Texts); // in the list of levels
        Assert.False(Game.IsPlaying);
    }

    /// <summary>Taps if the marker leads towards the star and stays there long enough for the child's reaction.</summary>
    void Grow(SimulatedChild child)
    {
        looksAtMarker = Game.Marker == seenMarker ? looksAtMarker + 1 : 0;
        seenMarker = Game.Marker;
        if (!Game.IsPlaying) return;

        const float secondsBetweenMoves = GameController.cubeChangePlaceSpeed;
        var secondsUntilMove = secondsBetweenMoves - looksAtMarker * LookSeconds;
        // If the time for the next move has passed, the marker has no other free cell, and stays where it is.
        var staysInPlace = secondsUntilMove <= 0;
        var isTooLate = !staysInPlace && secondsUntilMove < child.Reaction;
        var map = CubeMap.Of(Game.levels.Current);
        if (isTooLate || map.IsThorn(seenMarker)) return;

        var distanceFromHead = DistanceFrom(Game.Head, map);
        var isNearer = DistanceFrom(seenMarker, map) < distanceFromHead;
        // If the caterpillar has blocked its path to the star, the child lets it grow until it is stuck, so that the level restarts.
        var isHopeless = distanceFromHead == Unreachable;
        var anyPosition = new Vector2(1200, 400);
        if (isNearer || isHopeless) child.Tap(anyPosition);
    }

    /// <summary>Returns the number of steps from a cell to the star, on the shortest path around the caterpillar and the thorns.</summary>
    int DistanceFrom(Cell start, CubeMap map)
    {
        var visited = new HashSet<Cell> { start };
        var queue = new Queue<(Cell Cell, int Distance)>([(start, 0)]);
        while (queue.TryDequeue(out var step))
        {
            if (step.Cell == map.Star) return step.Distance;
            foreach (var side in new[] { Cell.Up, Cell.Down, Cell.Left, Cell.Right })
            {
                var neighbour = step.Cell + side;
                var isFree = Game.IsPositionEmpty(neighbour) && !map.IsThorn(neighbour);
                if (isFree && visited.Add(neighbour)) queue.Enqueue((neighbour, step.Distance + 1));
            }
        }
        return Unreachable;
    }
}
