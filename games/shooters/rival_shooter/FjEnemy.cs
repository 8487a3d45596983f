namespace Whale.Shooters.RivalShooter;

/// <summary>A saucer that comes down at a slight angle. Some kinds shoot.</summary>
public sealed class FjEnemy : FjTarget
{
    /// <summary>Seconds between two shots, not shots per second.</summary>
    const float fireRate = 2;

    public bool canShoot;

    protected override void OnStart()
    {
        movement = Vector2.Normalize(new(Random.Range(-0.2f, 0.2f), -1));
        if (canShoot) Every(fireRate, FireBullet, firstDelay: Random.Range(0, fireRate));
    }

    void FireBullet()
    {
        var muzzle = Node.Position - new Vector3(0, 1, 0);
        Templates.EnemyBullet.Instantiate(Node.Parent!, muzzle);
    }

    protected override void Explode()
    {
        Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Confetti, width: 5);
        Sound.Play(Sounds.Pop);
        Node.GetInParents<FjGameManager>()!.AddScore(1);
    }
}
