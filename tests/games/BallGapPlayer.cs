using Whale.TapGames.BallGap;

namespace Whale.Tests.Games;

/// <summary>Shoots the ball as a child would: waits until the gap between the two caterpillars will be wide enough.</summary>
sealed class BallGapPlayer(Play play)
{
    /// <summary>Seconds that the ball needs to reach the caterpillars.</summary>
    const float FlightSeconds = 0.66f;

    // The lower caterpillar moves up and down between these two offsets from its usual height.
    const float LowestOffset = -FoObstacle.movementRange;
    const float HighestOffset = FoObstacle.movementRange;

    public void ShootThroughGap(SimulatedChild child)
    {
        // The simulated child looks every 0.1 s, so one look is always this close to the right moment.
        const float tolerance = 0.06f;
        var secondsFromArrivalToWidestGap = SecondsToWidestGap() - child.Reaction - FlightSeconds;
        if (MathF.Abs(secondsFromArrivalToWidestGap) < tolerance) child.Tap(Key.Space);
    }

    /// <summary>Returns the seconds until the lower caterpillar is at its lowest position, because the gap is widest then.</summary>
    float SecondsToWidestGap()
    {
        var lowerCaterpillar = play.World.FindAll<FoObstacle>().MinBy(obstacle => obstacle.Node.Position2D.Y)!;
        var distance = lowerCaterpillar.offset - LowestOffset;
        if (lowerCaterpillar.moveUp)
        {
            // The caterpillar has to turn at the top first.
            var distanceToTop = HighestOffset - lowerCaterpillar.offset;
            distance = distanceToTop + (HighestOffset - LowestOffset);
        }
        return distance / FoObstacle.moveSpeed;
    }
}
