using Whale.Runners.TortoiseHare;

namespace Whale.Tests.Games;

/// <summary>Plays TortoiseHare like a child who looks for the lane that the next obstacles leave free.</summary>
sealed class TortoiseHarePlayer(Play play)
{
    /// <summary>Obstacles are next to each other if their horizontal positions differ by less than this.</summary>
    const float MaxDistanceInPair = 0.5f;

    public void TakeFreeLane(SimulatedChild child)
    {
        if (child.IsBusy) return;
        // An obstacle can hit the tortoise until it is at -1.2. One that is at 0 now will have passed this position when the child reacts.
        if (KeyToFreeLane(passedX: 0) is { } key) child.Tap(key);
    }

    /// <summary>Returns the key that leads towards the free lane, or null if the tortoise is already there.</summary>
    /// <param name="passedX">Obstacles behind this position are ignored.</param>
    public Key? KeyToFreeLane(float passedX)
    {
        var currentLane = play.Get<TrTurtle>().currentLane;
        var freeLane = FreeLane(passedX);
        if (freeLane == currentLane) return null;
        return freeLane > currentLane ? Key.Up : Key.Down;
    }

    /// <summary>Returns the index of the lane that the next obstacles leave free, or 0 if there are no obstacles ahead.</summary>
    int FreeLane(float passedX)
    {
        var positions = play.World.FindAll<TrObstacle>().ConvertAll(obstacle => obstacle.Node.Position2D);
        var positionsAhead = positions.FindAll(position => position.X > passedX);
        if (positionsAhead.Count == 0) return 0;

        var nextX = positionsAhead.Min(position => position.X);
        var nextPositions = positionsAhead.FindAll(position => position.X < nextX + MaxDistanceInPair);
        var lanes = TrScreenAdapter.AdaptedLanePositions.ToList();
        return lanes.FindIndex(laneY => !nextPositions.Exists(position => position.Y == laneY));
    }
}
