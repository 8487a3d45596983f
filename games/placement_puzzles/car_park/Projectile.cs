namespace Whale.PlacementPuzzles.CarPark;

/// <summary>
/// A ball or a rocket that a cannon has shot. A ball flies in a straight line. A rocket follows its monster, and disappears if the monster
/// does.
/// </summary>
public sealed class Projectile : Component
{
    /// <summary>A shot that hits no monster disappears after this many seconds.</summary>
    const float LifeSeconds = 5;

    /// <summary>A shot hits a monster within this distance.</summary>
    const float HitDistance = 0.65f;

    public required GameControl game;
    public required bool isRocket;
    public required Enemy target;

    Vector2 direction;

    /// <summary>Aims at the monster immediately, because the monster could be gone in the next frame.</summary>
    protected override void OnCreate()
    {
        Node.AddPicture(isRocket ? Props.Rocket : Props.Ball, isRocket ? 0.4f : 0.34f).Order = 4;
        Aim();
        Node.DestroyAfter(LifeSeconds);
    }

    void Aim()
    {
        direction = Vector2.Normalize(target.Node.Position2D - Node.Position2D);
        if (isRocket) Node.LocalAngle = Angles.FromDirection(direction) - 90;
    }

    protected override void OnUpdate()
    {
        if (isRocket && !target)
        {
            Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Puff, width: 1.5f);
            Node.Destroy();
            return;
        }

        if (isRocket) Aim();
        var speed = isRocket ? game.m_RocketSpeed : game.m_ProjectileSpeed;
        Node.Position2D += direction * speed * Time.Delta;
        HitNearestEnemy();
    }

    /// <summary>Hits the nearest monster if it is close enough, even if the shot was aimed at another one.</summary>
    void HitNearestEnemy()
    {
        if (game.FindNearestEnemy(Node.Position2D) is not { } enemy) return;
        if (Vector2.Distance(enemy.Node.Position2D, Node.Position2D) > HitDistance) return;
        enemy.TakeHit();
        Node.Destroy();
    }
}
