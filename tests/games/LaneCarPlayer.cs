using Whale.Runners.LaneCar;

namespace Whale.Tests.Games;

/// <summary>Decides how a <see cref="SimulatedChild"/> steers around the other cars.</summary>
sealed class LaneCarPlayer(Play play)
{
    // Vertical positions of the other cars, which come from above. The child's own car is always at -3.
    const float CloseY = 1.5f; // Below this, the child avoids the other car.
    const float BesideY = -1; // Below this, the other car is beside the child's car.
    const float PassedY = -5.5f; // Below this, the other car has passed the child's car.

    const float RoadEndY = 9;
    const float FingerY = -1; // anywhere on the road, because the car follows the finger only sideways

    /// <summary>The child avoids cars ahead that are closer than this horizontally.</summary>
    const float SafeDistance = 1.2f;

    /// <summary>For each unit that the child drives to the side, the free road has to get longer by at least this distance.</summary>
    const float MinGainPerUnit = 0.4f;

    /// <summary>Horizontal position to which the child steers.</summary>
    float goalX;

    /// <summary>Positions that the other cars will have when the child reacts, without those that will have passed.</summary>
    Vector2[] otherCars = [];

    /// <summary>If a car ahead is close, steers to a nearby position with more free road.</summary>
    public void DriveWhereItIsFree(SimulatedChild child)
    {
        otherCars = PredictOtherCars(child.Reaction);
        var isCarClose = EndOfFreeRoad(goalX) < CloseY;
        if (isCarClose) goalX = FindBestX();
        var finger = new Vector3(goalX, FingerY, 0);
        child.Hold(play.World.Viewport.WorldToScreen(finger));
    }

    Vector2[] PredictOtherCars(float seconds)
    {
        var movement = new Vector2(0, -play.Get<GlGameManager>().scrollSpeed * seconds);
        var positions = play.Get<GlObstacleSpawner>().CarPositions.Select(car => car + movement);
        return [.. positions.Where(car => car.Y > PassedY)];
    }

    /// <summary>Returns the vertical position of the next car that is in the way, or of the end of the road.</summary>
    float EndOfFreeRoad(float x)
    {
        var carsInTheWay = otherCars.Where(car => MathF.Abs(car.X - x) < SafeDistance);
        return carsInTheWay.Select(car => car.Y).Append(RoadEndY).Min();
    }

    /// <summary>Returns a position with a long free road that isn't far away.</summary>
    float FindBestX()
    {
        const float maxX = 4.5f; // The car can't drive further to the side.
        var reachablePositions = new List<float>();
        for (var x = -maxX; x <= maxX; x += 0.5f)
        {
            if (CanReach(x)) reachablePositions.Add(x);
        }
        return reachablePositions.MaxBy(RatePosition);

        float RatePosition(float x) => EndOfFreeRoad(x) - MathF.Abs(x - goalX) * MinGainPerUnit;
    }

    /// <summary>Returns whether the child can drive to this position without hitting a car that is beside their own one.</summary>
    bool CanReach(float x)
    {
        var carsBeside = otherCars.Where(IsBeside);
        return !carsBeside.Any(car => IsBetween(car.X, goalX, x));
    }

    bool IsBeside(Vector2 car)
    {
        // A car in the child's own lane is in front of the child's car or behind it, so it doesn't block the way to the side.
        var isInSameLane = MathF.Abs(car.X - goalX) <= 1;
        return car.Y < BesideY && !isInSameLane;
    }

    static bool IsBetween(float x, float from, float to) => x > MathF.Min(from, to) && x < MathF.Max(from, to);
}
