using Whale.Shooters.PlaneWar;

namespace Whale.Tests.Games;

/// <summary>Decides where a <see cref="SimulatedChild"/> steers the plane. The plane shoots by itself.</summary>
sealed class PlaneWarPlayer(Play play)
{
    /// <summary>The child stays at least this far away from dangers, horizontally.</summary>
    const float SafeDistance = 1.6f;

    /// <summary>Enemies beyond this horizontal distance from the middle are too close to the edge of the screen.</summary>
    const float MaxEnemyX = 7.5f;

    /// <summary>Below this, shots and enemies have passed the plane.</summary>
    const float PassedY = -5;

    /// <summary>Horizontal position to which the child steers the plane.</summary>
    float goalX;

    /// <summary>Seconds until the child reacts to what they see now.</summary>
    float reaction;

    /// <summary>Positions of the enemies' shots, and of all enemies that fly low.</summary>
    Vector2[] dangers = [];

    /// <summary>Steers the plane with the finger: to a power-up, below an enemy, or away from danger.</summary>
    public void SteerPlane(SimulatedChild child)
    {
        reaction = child.Reaction;
        dangers = FindDangers();
        var safeTargets = FindTargets().Where(IsSafe).ToArray();
        if (safeTargets.Length > 0) goalX = safeTargets[0];
        else if (!IsSafe(goalX)) goalX = FindNearestSafeX();

        var finger = new Vector3(goalX, PlayerMoving.Home.Y, 0);
        child.Hold(play.World.Viewport.WorldToScreen(finger));
    }

    Vector2[] FindDangers()
    {
        var enemyShots = play.World.FindAll<Projectile>().FindAll(shot => shot.enemyBullet);
        var shotPositions = enemyShots.Select(shot => shot.Node.Position2D);
        var lowEnemies = FindEnemies().Where(enemy => enemy.Y < 0);
        return [.. shotPositions.Concat(lowEnemies).Where(danger => danger.Y > PassedY)];
    }

    IEnumerable<Vector2> FindEnemies() => play.World.FindAll<Enemy>().Select(enemy => enemy.Node.Position2D);

    /// <summary>Returns the horizontal positions of all power-ups, and then those of the enemies, the nearest first.</summary>
    IEnumerable<float> FindTargets()
    {
        var powerUps = play.World.FindAll<Bonus>().Select(powerUp => powerUp.Node.Position2D.X);
        var enemies = FindEnemies().Select(enemy => enemy.X).Where(x => MathF.Abs(x) < MaxEnemyX);
        return powerUps.Concat(enemies.OrderBy(x => MathF.Abs(x - goalX)));
    }

    /// <summary>Returns the safe position that is nearest to the current one, or the middle if no position is safe.</summary>
    float FindNearestSafeX()
    {
        const float maxX = 7.5f;
        var safePositions = new List<float>();
        for (var x = -maxX; x <= maxX; x += 0.5f)
        {
            if (IsSafe(x)) safePositions.Add(x);
        }
        return safePositions.DefaultIfEmpty(0).MinBy(x => MathF.Abs(x - goalX));
    }

    /// <summary>Returns whether the plane can fly to this position without getting hit there or on its way.</summary>
    bool IsSafe(float x) => !Array.Exists(dangers, danger => IsAbove(danger, x) || IsOnWay(danger, x));

    static bool IsAbove(Vector2 danger, float x) => MathF.Abs(danger.X - x) <= SafeDistance;

    /// <summary>Returns whether a danger will be in the way when the plane begins to fly to this position.</summary>
    bool IsOnWay(Vector2 danger, float x)
    {
        const float fallSpeed = 2.7f; // of the enemies' shots
        var futureY = danger.Y - fallSpeed * reaction;
        var planeY = play.Get<GameManager>().player.Node.Position2D.Y;
        var isAtPlaneHeight = MathF.Abs(futureY - planeY) < 1.5f;
        // The plane is at goalX, to which the child has steered it before.
        var isBetween = danger.X > MathF.Min(goalX, x) && danger.X < MathF.Max(goalX, x);
        return isAtPlaneHeight && isBetween;
    }
}
