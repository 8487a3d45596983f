using Whale.Runners.RoadRunner;

namespace Whale.Tests.Games;

/// <summary>Plays RoadRunner like a child who looks ahead.</summary>
sealed class RoadRunnerPlayer(Play play)
{
    /// <summary>Seconds that the simulated child waits after a lane change before looking for the next one.</summary>
    const float LaneChangeSeconds = 0.4f;

    /// <summary>A lane that stays free for this many seconds is as good as an empty one.</summary>
    const float LongEnough = 4;

    /// <summary>Time at which the current lane change ends.</summary>
    double laneChangeEnd;

    kbscPlayerController Player => play.Get<kbscPlayerController>();
    float PlayerX => Player.Node.Position.X;

    /// <summary>
    /// Steers lane by lane to where the road stays free the longest. If the next lane in that direction is blocked, swerves to the other
    /// side.
    /// </summary>
    public void LookAhead(SimulatedChild child)
    {
        if (play.World.Time.Now < laneChangeEnd) return;
        var goalX = Road.Lanes.MaxBy(RateLane);
        if (goalX == PlayerX) return;

        var directionToGoal = MathF.Sign(goalX - PlayerX);
        if (CanSwerve(directionToGoal, child.Reaction)) Swerve(directionToGoal, child);
        else if (CanSwerve(-directionToGoal, child.Reaction)) Swerve(-directionToGoal, child);
    }

    void Swerve(int direction, SimulatedChild child)
    {
        child.Tap(direction < 0 ? Key.Left : Key.Right);
        laneChangeEnd = play.World.Time.Now + child.Reaction + LaneChangeSeconds;
    }

    /// <summary>Rates a lane by how long it stays free. Of two lanes that are free for long enough, the nearer one is better.</summary>
    float RateLane(float laneX)
    {
        var distance = MathF.Abs(laneX - PlayerX);
        return MathF.Min(SecondsFree(laneX), LongEnough) - distance * 0.1f;
    }

    /// <summary>
    /// Returns whether there is a lane on this side that leaves the child enough time to react, or that is at least as free as the current
    /// one.
    /// </summary>
    /// <param name="direction">-1 for left, 1 for right.</param>
    bool CanSwerve(int direction, float reaction)
    {
        var laneX = PlayerX + direction * Road.LaneWidth;
        var isOnRoad = MathF.Abs(laneX) <= Road.OuterLaneX;
        var secondsFree = SecondsFree(laneX);
        var leavesEnoughTime = secondsFree >= reaction * 2 + 0.6f;
        var isAsFreeAsCurrentLane = secondsFree >= SecondsFree(PlayerX);
        return isOnRoad && (leavesEnoughTime || isAsFreeAsCurrentLane);
    }

    /// <summary>Returns the seconds until the child's car would reach the next car in a lane.</summary>
    float SecondsFree(float laneX)
    {
        const float secondsIfEmpty = 9;
        var carsInLane = play.Get<Road>().Cars.Where(car => IsInLane(car, laneX));
        var carsAhead = carsInLane.Where(car => DistanceAhead(car) > -5); // including cars beside the child's car
        return carsAhead.Select(SecondsToReach).Append(secondsIfEmpty).Min();
    }

    static bool IsInLane(kbscCarController car, float laneX)
    {
        const float maxDistance = 3;
        var wasHit = car.stopMoving;
        return !wasHit && MathF.Abs(car.Node.Position.X - laneX) < maxDistance;
    }

    float DistanceAhead(kbscCarController car) => car.Node.Position.Z - Player.Node.Position.Z;

    /// <summary>Returns the seconds until the child's car reaches another one. The child's car is always the faster one.</summary>
    float SecondsToReach(kbscCarController car) => DistanceAhead(car) / (Player.currentSpeed - car.Velocity);
}
