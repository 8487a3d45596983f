namespace Whale.Shooters.RivalShooter;

/// <summary>A saucer that comes down at a slight angle. Some kinds shoot.</summary>
public sealed class FjEnemy : FjTarget
{
    public bool canShoot;

    protected override void OnStart()
    {
        movement = Vector2.Normalize(new(Random.Range(-0.2f, 0.2f), -1));
        if (!canShoot) return;
        var fireRate = Node.GetInParents<FjEnemySpawner>()!.fireRate;
        Every(fireRate, FireBullet, firstDelay: Random.Range(0, fireRate));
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
