using Whale.Dichoptic.SpaceShooter;

namespace Whale.Tests.Games;

/// <summary>Plays SpaceShooter like a child who stops below one enemy after the other. The ship shoots by itself.</summary>
sealed class SpaceShooterPlayer(Play play)
{
    /// <summary>Units per second.</summary>
    public const float ShipSpeed = 5;

    /// <summary>The child stays at least this far below an enemy.</summary>
    const float SafetyDistance = 1.5f;

    /// <summary>The ship hits an enemy that is at most this far to the left or right.</summary>
    const float AimTolerance = 0.4f;

    Vector2 ShipPosition => play.Get<YzPlayerController>().Node.Position2D;

    /// <summary>Moves the ship below the lowest enemy that it can still reach in time.</summary>
    public void Aim(SimulatedChild child)
    {
        var reachableEnemies = play.World.FindAll<YzEnemyController>().FindAll(IsReachable);
        var target = reachableEnemies.MinBy(enemy => enemy.Node.Position2D.Y);
        if (!target) return;

        var offset = OffsetTo(target);
        var isBelowTarget = MathF.Abs(offset) <= AimTolerance;
        if (!isBelowTarget) child.Tap(offset < 0 ? Key.Left : Key.Right, SecondsToGetBelow(target));

        bool IsReachable(YzEnemyController enemy) => child.Reaction + SecondsToGetBelow(enemy) < SecondsUntilTooClose(enemy);
    }

    float OffsetTo(YzEnemyController enemy) => enemy.Node.Position2D.X - ShipPosition.X;

    float SecondsToGetBelow(YzEnemyController enemy) => MathF.Abs(OffsetTo(enemy)) / ShipSpeed;

    float SecondsUntilTooClose(YzEnemyController enemy)
    {
        var distance = enemy.Node.Position2D.Y - ShipPosition.Y - SafetyDistance;
        return distance / enemy.type.speed;
    }
}
