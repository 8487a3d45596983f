using Whale.Shooters.Archer;

namespace Whale.Tests.Games;

/// <summary>Plays the archer as a child would: shoots enemies, and stays away from their arrows.</summary>
sealed class ArcherPlayer(Play play)
{
    /// <summary>An arrow that passes the archer at this vertical distance doesn't hit.</summary>
    const float SafeDistance = 1.3f;

    /// <summary>The enemy that the child wants to shoot.</summary>
    BwEnemy? target;

    Node Archer => play.Get<BwGameManager>().player.Node;

    /// <summary>
    /// Aims at the nearest enemy that the archer can shoot without getting hit by an arrow. If there is no such enemy, dodges the arrows.
    /// </summary>
    public void ShootOrDodge(SimulatedChild child)
    {
        if (!target || !IsSafe(target.Node.Position2D.Y)) target = NearestSafeEnemy();
        if (target)
        {
            // The archer flies to the height of the touched enemy, and shoots by itself.
            child.Hold(target);
            return;
        }

        if (!IsSafe(Archer.Position2D.Y)) FlyTowardsMiddle(child);
    }

    BwEnemy? NearestSafeEnemy()
    {
        var safeEnemies = play.World.FindAll<BwEnemy>().FindAll(enemy => IsSafe(enemy.Node.Position2D.Y));
        return safeEnemies.MinBy(enemy => MathF.Abs(enemy.Node.Position2D.Y - Archer.Position2D.Y));
    }

    /// <summary>Returns whether no arrow would hit the archer at this vertical position.</summary>
    bool IsSafe(float y)
    {
        var enemyArrows = play.World.FindAll<BwArrow>().FindAll(arrow => !arrow.isPlayerArrow);
        return enemyArrows.TrueForAll(arrow => MathF.Abs(YAtArcher(arrow.Node) - y) > SafeDistance);
    }

    /// <summary>Returns the vertical position at which an enemy's arrow will pass the archer.</summary>
    public float YAtArcher(Node arrow)
    {
        var velocity = arrow.Get<Body2D>()!.Velocity;
        return arrow.Position2D.Y + velocity.Y * SecondsToArcher(arrow);
    }

    /// <summary>Returns the seconds until an enemy's arrow passes the archer.</summary>
    public float SecondsToArcher(Node arrow)
    {
        var distance = arrow.Position2D.X - Archer.Position2D.X;
        // Enemies are on the right, so their arrows fly left.
        var speed = -arrow.Get<Body2D>()!.Velocity.X;
        return distance / speed;
    }

    void FlyTowardsMiddle(SimulatedChild child)
    {
        // The archer flies to the height of the finger.
        var isInUpperHalf = Archer.Position2D.Y > 0;
        var fingerOffset = new Vector2(500, isInUpperHalf ? -200 : 200); // in screen points, on the right of the archer
        child.Hold(play.World.Viewport.ScreenPositionOf(Archer) + fingerOffset);
    }
}
