using Whale.Shooters.CannonMonsters;

namespace Whale.Tests.Games;

/// <summary>Feeds the monsters as a child would: watches how they and the cannon move, and shoots ahead of them.</summary>
sealed class CannonMonstersPlayer(Play play)
{
    /// <summary>The simulated child looks at the game this many times per second.</summary>
    const float LooksPerSecond = 10;

    /// <summary>Seconds that a sweet usually flies until it reaches a monster.</summary>
    const float FlightSeconds = 0.6f;

    /// <summary>Largest aiming error at which the simulated child shoots, in degrees.</summary>
    const float MaxAimingError = 5;

    // The simulated child remembers this from its last look.
    readonly Dictionary<FbdMonsterController, Vector2> lastPositions = [];
    float lastCannonAngle;

    /// <summary>1 while the cannon swings to the left, -1 while it swings to the right.</summary>
    float swingDirection;

    FbdCannonController Cannon => play.Get<FbdCannonController>();

    /// <summary>Shoots if the cannon will hit a monster after the child's reaction time.</summary>
    public void FeedNext(SimulatedChild child)
    {
        WatchCannon();
        var cannonAngle = CannonAngleAfter(child.Reaction);
        var willHitMonster = false;
        // Looks at every monster, even after finding one to hit, because the next look needs all their positions.
        foreach (var monster in play.Get<FbdLevelManager>().activeMonsters)
        {
            var velocity = WatchVelocity(monster);
            var position = monster.Node.Position2D + velocity * (child.Reaction + FlightSeconds);
            var aimingError = MathF.Abs(AngleTo(position) - cannonAngle);
            if (aimingError < MaxAimingError) willHitMonster = true;
        }
        var isSweetLoaded = Cannon.firePoint.IsActiveInTree;
        if (willHitMonster && isSweetLoaded) child.Tap(Key.Space);
    }

    void WatchCannon()
    {
        // From -180 to 180, as the angles to the monsters.
        var angle = Angles.Difference(0, Cannon.Node.LocalAngle);
        if (angle != lastCannonAngle) swingDirection = MathF.Sign(angle - lastCannonAngle);
        lastCannonAngle = angle;
    }

    float CannonAngleAfter(float seconds)
    {
        var angle = lastCannonAngle + swingDirection * Cannon.rotationSpeed * seconds;
        var turningAngle = Math.Clamp(angle, Cannon.minRotationAngle, Cannon.maxRotationAngle);
        // The cannon turns back at its largest angle, on the left or on the right, and swings the rest in the other direction.
        var remainingSwing = angle - turningAngle;
        return turningAngle - remainingSwing;
    }

    /// <summary>Returns a monster's velocity since the child last looked, or 0 if the monster is new.</summary>
    Vector2 WatchVelocity(FbdMonsterController monster)
    {
        var position = monster.Node.Position2D;
        var lastPosition = lastPositions.GetValueOrDefault(monster, position);
        lastPositions[monster] = position;
        return (position - lastPosition) * LooksPerSecond;
    }

    /// <summary>Returns whether the cannon swings far enough to point at this position.</summary>
    public bool IsWithinReach(Vector2 position)
    {
        var angle = AngleTo(position);
        return angle > Cannon.minRotationAngle && angle < Cannon.maxRotationAngle;
    }

    /// <summary>Returns the angle from the cannon to a position, measured from the vertical as the cannon's own angle.</summary>
    float AngleTo(Vector2 position)
    {
        var offset = position - Cannon.Node.Position2D;
        return MathF.Atan2(offset.Y, offset.X) * Angles.ToDegrees - 90;
    }
}
