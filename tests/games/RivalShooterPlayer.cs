using Whale.Shooters.RivalShooter;

namespace Whale.Tests.Games;

/// <summary>Plays RivalShooter like a child who looks where the ship is safe.</summary>
sealed class RivalShooterPlayer(Play play)
{
    /// <summary>Horizontal position to which the child steers the ship.</summary>
    float goalX;

    /// <summary>Steers the ship with the finger: away from danger, to a power-up, or below the nearest enemy.</summary>
    public void ShootOrDodge(SimulatedChild child)
    {
        var obstacles = play.Tagged(Templates.DangerTag);
        var powerUps = play.World.FindAll<FjPowerUp>().ConvertAll(powerUp => powerUp.Node);
        var highEnemies = obstacles.FindAll(node => node.Get<FjEnemy>() != null && node.Position2D.Y > 1.5f);
        var targets = powerUps.Concat(highEnemies.OrderBy(node => node.Position2D.Y));
        var target = targets.FirstOrDefault(node => IsSafe(node.Position2D.X));
        if (target) goalX = target.Position2D.X;
        else if (!IsSafe(goalX)) goalX = NearestSafeX();

        // The ship only flies sideways, so the height of the finger doesn't matter.
        const float pointsPerUnit = 108;
        child.Hold(Screen.Size / 2 + new Vector2(goalX, -2) * pointsPerUnit);

        float NearestSafeX()
        {
            var positions = Enumerable.Range(-9, 19).Select(i => i / 2f);
            return positions.Where(IsSafe).DefaultIfEmpty(0).MinBy(x => MathF.Abs(x - goalX));
        }

        bool IsSafe(float x) => obstacles.TrueForAll(obstacle =>
        {
            var isClose = obstacle.Position2D.Y is >= -4.8f and <= 1.3f; // The ship is at -3.5.
            var isAtX = MathF.Abs(obstacle.Position2D.X - x) <= 1.9f;
            var isDangerous = isClose && (isAtX || IsOnPathTo(x, obstacle.Position2D));
            return !isDangerous;
        });
    }

    /// <summary>Returns whether the ship would hit an obstacle while flying sideways to x.</summary>
    bool IsOnPathTo(float x, Vector2 obstacle)
    {
        var isLow = obstacle.Y < -0.5f;
        // The ship is at goalX, to which the child has steered it before.
        var isBetween = obstacle.X > MathF.Min(goalX, x) && obstacle.X < MathF.Max(goalX, x);
        return isLow && isBetween;
    }
}
