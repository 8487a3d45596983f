using Whale.Vision.SupplyDrop;

namespace Whale.Tests.Vision;

/// <summary>Drops boxes onto ships as a child would: predicts where a box and the ships will be when the box lands.</summary>
sealed class SupplyDropPlayer(Play play)
{
    /// <summary>A position for taps. The game ignores where the child taps.</summary>
    public static readonly Vector2 Anywhere = new(700, 600);

    /// <summary>Seconds that a box falls from the aircraft to a ship's deck.</summary>
    const float FallSeconds = 0.77f;

    /// <summary>Distance by which a box flies to the right while it falls, in units.</summary>
    const float FallDistanceX = 3.75f;

    readonly Dice dice = new(1);

    /// <summary>Seconds by which the child overestimates how long the next tap takes. Negative if they underestimate it.</summary>
    float reactionError;

    public void DropOntoShip(SimulatedChild child)
    {
        const float maxMissDistance = 0.15f;
        var missDistance = PredictMissDistance(secondsBeforeDrop: child.Reaction + reactionError);
        if (missDistance >= maxMissDistance) return;

        child.Tap(Anywhere);
        var maxError = child.Reaction / 7; // Slow children also tap less exactly.
        reactionError = dice.Range(-maxError, maxError);
    }

    /// <summary>
    /// Returns the horizontal distance at which a box would land from the centre of the nearest ship, in units. Returns infinity if there
    /// is no ship.
    /// </summary>
    public float PredictMissDistance(float secondsBeforeDrop = 0)
    {
        var planeX = play.Get<jhfkPlaneController>().Node.Position.X;
        var landingX = planeX + FallDistanceX; // The aircraft stays in its place.
        // The ships move to the left until the box lands.
        var shipMovement = play.Get<jhfkRunwaySpawner>().moveSpeed * (FallSeconds + secondsBeforeDrop);
        var missDistances = play.World.FindAll<jhfkRunway>()
            .Select(ship => ship.Node.Position.X - shipMovement)
            .Select(shipX => MathF.Abs(shipX - landingX));
        return missDistances.DefaultIfEmpty(float.PositiveInfinity).Min();
    }
}
