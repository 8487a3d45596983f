namespace Whale.Dichoptic.SpaceShooter;

/// <summary>An enemy that moves down the screen. Some types also shoot.</summary>
public sealed class YzEnemyController : Component
{
    const float bulletSpeed = 3.5f;

    /// <summary>Seconds until an enemy's bullet disappears, so that distant enemies can't hit the ship.</summary>
    const float ShotTime = 1.2f;

    public required EnemyTypeData type;
    public required Template bulletPrefab;

    int currentHealth;

    Eye Eye => Node.GetInChildren<Picture>()!.Eye;

    protected override void OnCreate()
    {
        Node.Tag = "AI";
        Node.Add(new StraightFlight { Velocity = new(0, -type.speed) });
        currentHealth = type.health;
        if (type.fireRate == 0) return;
        Every(type.fireRate, Shoot);
        Every(type.fireRate, Shoot, first: type.fireRate * 1.5f);
    }

    void Shoot()
    {
        if (Node.GetInParents<YzGameManager>() is not { IsPlaying: true }) return;
        var shot = bulletPrefab.Instantiate(Node.Parent!, Node.Position).SeenBy(Eye).Add(new StraightFlight { Velocity = new(0, -bulletSpeed) });
        shot.ScaleTo(0, ShotTime).Ease(Ease.In).Then(shot.Node.Destroy);
    }

    public void TakeDamage(int damage)
    {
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
}
