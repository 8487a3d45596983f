using Whale.TapGames.BallGap;

namespace Whale.Tests.Games;

/// <summary>Shoots the ball as a child would: waits until the gap between the two caterpillars will be wide enough.</summary>
sealed class BallGapPlayer(Play play)
{
    /// <summary>Distance from the ball to the caterpillars.</summary>
    const float FlightDistance = 6.6f;

    public void ShootThroughGap(SimulatedChild child)
    {
        // The simulated child looks every 0.1 s, so one look is always this close to the right moment.
        const float tolerance = 0.06f;
        var flightSeconds = FlightDistance / play.Get<FoBall>().shootSpeed;
        var secondsFromArrivalToWidestGap = SecondsToWidestGap() - child.Reaction - flightSeconds;
        if (MathF.Abs(secondsFromArrivalToWidestGap) < tolerance) child.Tap(Key.Space);
    }

    /// <summary>Returns the seconds until the lower caterpillar is at its lowest position, because the gap is widest then.</summary>
    float SecondsToWidestGap()
    {
        var lowerCaterpillar = play.World.FindAll<FoObstacle>().MinBy(obstacle => obstacle.Node.Position2D.Y)!;
        // The caterpillar moves up and down by this distance from its usual height.
        var range = lowerCaterpillar.movementRange;
        var distance = lowerCaterpillar.offset + range;
        if (lowerCaterpillar.moveUp)
        {
            // The caterpillar has to turn at the top first.
            var distanceToTop = range - lowerCaterpillar.offset;
            distance = distanceToTop + 2 * range;
        }
        return distance / lowerCaterpillar.moveSpeed;
    }
}
