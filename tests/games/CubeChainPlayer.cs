using Whale.PlacementPuzzles.CubeChain;

namespace Whale.Tests.Games;

/// <summary>Lets the caterpillar grow when the marker leads towards the star.</summary>
sealed class CubeChainPlayer(Play play)
{
    /// <summary>Distance if no path leads to the star.</summary>
    const int Unreachable = 1000;

    /// <summary>Seconds between two looks of a simulated child.</summary>
    const float LookSeconds = 0.1f;

    /// <summary>The marker that the child saw at the last look.</summary>
    Cell seenMarker;

    /// <summary>Number of looks since the marker has moved to <see cref="seenMarker"/>.</summary>
    int looksAtMarker;

    GameController Game => play.Get<GameController>();

    /// <summary>
    /// Chooses the next level in the list, or taps if the marker leads towards the star and stays there long enough for the child's reaction.
    /// </summary>
    public void Grow(SimulatedChild child)
    {
        if (!Game.gamePanel.IsOpen())
        {
            child.Tap(play.Get($"Level {Game.levels.Next}"));
            return;
        }
        looksAtMarker = Game.Marker == seenMarker ? looksAtMarker + 1 : 0;
        seenMarker = Game.Marker;
        if (!Game.IsPlaying) return;

        var map = CubeMap.Load(Game.levels.Current);
        if (IsTooLate(child.Reaction) || map.IsThorn(seenMarker)) return;

        var isNearer = DistanceFrom(seenMarker, map) < DistanceFrom(Game.Head, map);
        var anyPosition = new Vector2(1200, 400);
        if (isNearer) child.Tap(anyPosition);
    }

    /// <summary>Returns whether the marker will move on before the child has reacted.</summary>
    bool IsTooLate(float reactionSeconds)
    {
        var secondsUntilMove = Game.cubeChangePlaceSpeed - looksAtMarker * LookSeconds;
        // If the marker should have moved by now, no other cell is free, so it can't move at all.
        var staysInPlace = secondsUntilMove <= 0;
        return !staysInPlace && secondsUntilMove < reactionSeconds;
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
