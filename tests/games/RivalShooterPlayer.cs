using Whale.Shooters.RivalShooter;

namespace Whale.Tests.Games;

/// <summary>Plays RivalShooter like a child who looks where the ship is safe.</summary>
sealed class RivalShooterPlayer(Play play)
{
    // An obstacle between these heights can hit the ship soon. The ship is at -3.5.
    const float HighestDangerY = 1.3f;
    const float LowestDangerY = -4.8f;

    /// <summary>The child only aims at enemies above this height, because lower ones are too close.</summary>
    const float LowestTargetY = 1.5f;

    /// <summary>An obstacle that passes the ship at this horizontal distance doesn't hit.</summary>
    const float SafeDistance = 1.9f;

    /// <summary>Enemies, their bullets and meteors, as the child saw them last.</summary>
    List<Node> obstacles = [];

    /// <summary>Horizontal position to which the child steers the ship.</summary>
    float goalX;

    /// <summary>Steers the ship with the finger: below a power-up or the nearest enemy, or away from danger.</summary>
    public void ShootOrDodge(SimulatedChild child)
    {
        obstacles = play.Tagged(Templates.DangerTag);
        var target = SafeTarget();
        if (target) goalX = target.Position2D.X;
        else if (!IsSafe(goalX)) goalX = NearestSafeX();

        const float fingerY = -2; // The ship only flies sideways, so any height will do.
        child.Hold(play.World.Viewport.WorldToScreen(new(goalX, fingerY, 0)));
    }

    /// <summary>Returns a power-up or else the lowest enemy, if the ship can safely fly below it.</summary>
    Node? SafeTarget()
    {
        var powerUps = play.World.FindAll<FjPowerUp>().Select(powerUp => powerUp.Node);
        var enemies = obstacles.Where(node => node.Get<FjEnemy>() != null && node.Position2D.Y > LowestTargetY);
        var targets = powerUps.Concat(enemies.OrderBy(enemy => enemy.Position2D.Y));
        return targets.FirstOrDefault(node => IsSafe(node.Position2D.X));
    }

    float NearestSafeX()
    {
        var safePositions = new List<float>();
        for (var x = -4.5f; x <= 4.5f; x += 0.5f)
        {
            if (IsSafe(x)) safePositions.Add(x);
        }
        return safePositions.DefaultIfEmpty(0).MinBy(x => MathF.Abs(x - goalX));
    }

    /// <summary>Returns whether the ship can fly to this horizontal position and stay there without being hit.</summary>
    bool IsSafe(float x)
    {
        var closeObstacles = obstacles.Where(obstacle => obstacle.Position2D.Y is >= LowestDangerY and <= HighestDangerY);
        return !closeObstacles.Any(obstacle => IsAbove(x, obstacle) || IsOnPathTo(x, obstacle));
    }

    static bool IsAbove(float x, Node obstacle) => MathF.Abs(obstacle.Position2D.X - x) <= SafeDistance;

    /// <summary>Returns whether the ship would hit an obstacle while flying sideways to x.</summary>
    bool IsOnPathTo(float x, Node obstacle)
    {
        var position = obstacle.Position2D;
        var isLow = position.Y < -0.5f;
        // The ship is at goalX, to which the child has steered it before.
        var isBetween = position.X > MathF.Min(goalX, x) && position.X < MathF.Max(goalX, x);
        return isLow && isBetween;
    }
}
