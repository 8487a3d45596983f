namespace Whale.Dichoptic.SpaceShooter;

/// <summary>An enemy that moves down the screen. Some types also shoot.</summary>
public sealed class YzEnemyController : Component
{
    public const string EnemyTag = "AI";

    /// <summary>Seconds until an enemy's bullet disappears, so that distant enemies can't hit the ship.</summary>
    const float BulletSeconds = 1.2f;

    public required EnemyTypeData type;
    public required Template bulletPrefab;

    int currentHealth;

    /// <summary>The eye that sees the enemy, its bullets and its explosion.</summary>
    Eye Eye => Node.GetInChildren<Picture>()!.Eye;

    protected override void OnCreate()
    {
        Node.Tag = EnemyTag;
        Node.Add(new StraightFlight { Velocity = new(0, -type.speed) });
        currentHealth = type.health;
        if (!type.CanShoot) return;
        var secondsToFirstShot = type.fireRate;
        var secondsBetweenShots = type.fireRate / 2;
        Every(secondsBetweenShots, Shoot, firstDelay: secondsToFirstShot);
    }

    void Shoot()
    {
        // After a crash, the enemies stay visible, but don't shoot any more.
        if (Node.GetInParents<YzGameManager>() is not { IsPlaying: true } game) return;
        var bullet = bulletPrefab.Instantiate(Node.Parent!, Node.Position);
        bullet.ShowOnlyTo(Eye);
        bullet.Add(new StraightFlight { Velocity = new(0, -game.bulletSpeed) });
        bullet.ScaleTo(0, BulletSeconds).Ease(Ease.In).Then(bullet.Destroy);
    }

    public void TakeDamage(int damage)
    {
        // A bullet can reach the enemy in the moment in which the enemy hits the ship.
        if (Node.GetInParents<YzGameManager>() is not { IsPlaying: true }) return;
        currentHealth -= damage;
        Sound.Play(Sounds.Hit);
        this.PunchScale(1.15f);
        if (currentHealth <= 0) DestroyEnemy();
    }

    void DestroyEnemy()
    {
        Sound.Play(Sounds.Explosion);
        Node.GetInParents<YzGameManager>()?.AddScore(type.score);
        this.ShowFloatingText($"+{type.score}");
        Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Sparkle).Eye = Eye;
        Node.Destroy();
    }

    /// <summary>Counts a failure if the enemy wasn't shot, but has left the screen or was removed after the round.</summary>
    protected override void OnDestroy()
    {
        var wasShot = currentHealth <= 0;
        if (!wasShot) Node.GetInParents<YzGameManager>()?.reminder.CountFailure();
    }
}
