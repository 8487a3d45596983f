namespace Whale.Dichoptic.SwingingCannon;

/// <summary>Swings to and fro by itself, and shoots where it points.</summary>
public sealed class MaCanonController : Component
{
    /// <summary>Degrees to either side.</summary>
    public float maxRotationAngle = 70;

    /// <summary>Degrees a second.</summary>
    public float rotationSpeed = 30;

    public float bulletSpeed = 10;

    public required Template bulletPrefab;

    /// <summary>Where balls come out.</summary>
    public required Node firePoint;

    /// <summary>What is seen of the cannon. It kicks back at each shot.</summary>
    public required Node barrel;

    float currentAngle;

    /// <summary>1 while the angle grows, else -1.</summary>
    int turn = 1;

    /// <summary>At rest it points straight up. Later it goes on to the side to which it turned last.</summary>
    public void SetGameActive(bool active)
    {
        IsEnabled = active;
        Node.Angle = currentAngle = 0;
    }

    protected override void OnUpdate()
    {
        currentAngle += turn * rotationSpeed * Time.Delta;
        if (MathF.Abs(currentAngle) >= maxRotationAngle)
        {
            currentAngle = turn * maxRotationAngle;
            turn = -turn;
        }
        Node.Angle = currentAngle;
    }

    public void FireBullet(MaGameManager game)
    {
        if (!IsEnabled) return;
        var bullet = game.Make(bulletPrefab, firePoint.Position2D).Get<MaBulletController>()!;
        bullet.Initialize(Angles.Direction(90 + currentAngle) * bulletSpeed);
        Sound.Play(Sounds.Shot);
        barrel.LocalPosition2D = new(0, -0.3f);
        barrel.MoveTo(default, 0.15f);
    }
}
