using Whale.Runners.RoadRunner;

namespace Whale.Tests.Games;

/// <summary>Plays RoadRunner like a child who looks ahead.</summary>
sealed class RoadRunnerPlayer(Play play)
{
    /// <summary>Seconds that the simulated child waits after a lane change before looking for the next one.</summary>
    const float LaneChangeSeconds = 0.4f;

    /// <summary>Time at which the current lane change ends.</summary>
    double laneChangeEnd;

    kbscPlayerController Player => play.Get<kbscPlayerController>();
    IEnumerable<kbscCarController> Cars => play.Get<Road>().Cars.Where(car => !car.stopMoving);

    /// <summary>
    /// Steers lane by lane to where the road stays free the longest. If the next lane in that direction is blocked, swerves to the other
    /// side.
    /// </summary>
    public void LookAhead(SimulatedChild child)
    {
        if (play.World.Time.Now < laneChangeEnd) return;
        var currentX = Player.Node.Position.X;
        var goalX = Road.Lanes.MaxBy(x => LaneValue(x, currentX));
        if (goalX == currentX) return;

        var towardsGoal = Road.LaneWidth * MathF.Sign(goalX - currentX);
        var nextX = IsSafe(currentX + towardsGoal) ? currentX + towardsGoal : currentX - towardsGoal;
        var isOnRoad = MathF.Abs(nextX) <= Road.OuterLaneX;
        if (!isOnRoad || !IsSafe(nextX)) return;
        child.Tap(nextX < currentX ? Key.Left : Key.Right);
        laneChangeEnd = play.World.Time.Now + child.Reaction + LaneChangeSeconds;

        // A lane is safe if the child can react there in time, or if it is at least as free as the current one.
        bool IsSafe(float x)
        {
            var neededSeconds = child.Reaction * 2 + 0.6f;
            return SecondsFree(x) >= MathF.Min(SecondsFree(currentX), neededSeconds);
        }
    }

    /// <summary>
    /// Returns a higher value for a lane that stays free for longer, and a slightly lower one for a distant lane. So the nearest lane that
    /// stays free for long enough is the best.
    /// </summary>
    float LaneValue(float x, float currentX)
    {
        const float longEnough = 4; // in seconds
        return MathF.Min(SecondsFree(x), longEnough) - MathF.Abs(x - currentX) * 0.1f;
    }

    /// <summary>Returns the seconds until the child's car would reach the next car in a lane, or 9 if the lane is free.</summary>
    float SecondsFree(float laneX)
    {
        var seconds =
            from car in Cars
            let offset = car.Node.Position - Player.Node.Position
            let isInLane = MathF.Abs(car.Node.Position.X - laneX) < 3
            let isPassed = offset.Z <= -5
            where isInLane && !isPassed
            // The child's car is faster than all others, so the time is negative only for a car beside it.
            select offset.Z / (Player.currentSpeed - car.Velocity);
        return seconds.Append(9).Min();
    }
}
