namespace Whale.Shooters.EscapeShooter;

/// <summary>The launcher. It rotates steadily, and shoots in the direction in which it points.</summary>
public sealed class TcLauncher : Component
{
    /// <summary>Units per second.</summary>
    public float bulletSpeed = 10;

    /// <summary>Degrees per second, counter-clockwise.</summary>
    public float rotationSpeed = 30;

    public bool isRotating;
    public Template bulletPrefab;
    public Node firePoint;

    /// <summary>The visible part of the launcher. It recoils with each shot.</summary>
    public Node barrel;

    protected override void OnUpdate()
    {
        if (isRotating) Node.LocalAngle += rotationSpeed * Time.Delta;
    }

    public void FireBullet(Node bulletParent, TcObstacle ring)
    {
        var bullet = bulletPrefab.Instantiate(bulletParent, firePoint.Position).Get<TcBullet>()!;
        var direction = Angles.Direction(Node.LocalAngle + 90); // At 0 degrees, the launcher points up.
        bullet.Initialize(direction * bulletSpeed, ring);
        Sound.Play(Sounds.Shot);
        MuzzleFlash.Show(firePoint, muzzle: default, Color.Hex("#FFF3C4"));
        barrel.LocalPosition2D = new(0, -0.25f);
        barrel.MoveToLocal(default, 0.15f);
    }
}
