using Whale.Shooters.Crosshair;

namespace Whale.Tests.Games;

/// <summary>Shoots where a plane will be when the shot arrives, with the small errors of a child.</summary>
sealed class CrosshairPlayer(Play play)
{
    /// <summary>Random aiming errors of the simulated child.</summary>
    readonly Dice aimingErrors = new(1);

    public void ShootAhead(SimulatedChild child)
    {
        if (play.Get<PsGameManager>().IsCoolingDown) return;
        child.Tap(PositionAhead(child.Reaction));
    }

    /// <summary>
    /// Returns roughly where the slowest plane near the centre will be when the shot arrives, as a screen position. If there is none,
    /// returns a position at which a plane may pass.
    /// </summary>
    Vector2 PositionAhead(float reactionSeconds)
    {
        const float shotSeconds = 0.35f; // from the touch until the crosshair has arrived
        var planesNearCenter = play.World.FindAll<PsPlane>().Where(plane => MathF.Abs(plane.Node.Position2D.X) < 9);
        var slowestPlane = planesNearCenter.MinBy(plane => plane.speed);
        if (!slowestPlane) return new(1200, 200);

        var direction = slowestPlane.moveLeftToRight ? 1 : -1;
        var distanceAhead = slowestPlane.speed * (reactionSeconds + shotSeconds);
        var aimingError = new Vector2(aimingErrors.Normal(0.5f), aimingErrors.Normal(0.5f));
        var position = slowestPlane.Node.Position2D + new Vector2(direction * distanceAhead, 0) + aimingError;
        return play.World.Viewport.WorldToScreen(new Vector3(position, 0));
    }
}
