namespace Whale.Shooters.EscapeShooter;

/// <summary>The launcher. It rotates steadily, and shoots in the direction in which it points.</summary>
public sealed class TcLauncher : Component
{
    /// <summary>Units per second.</summary>
    public float bulletSpeed = 10;

    public Template bulletPrefab;
    public Node firePoint;

    /// <summary>The visible part of the launcher. It recoils with each shot.</summary>
    public Node barrel;

    /// <summary>Degrees per second, counter-clockwise. A scene sets <see cref="TcGameManager.baseRotationSpeed"/> instead.</summary>
    public float rotationSpeed { get; set; }

    public bool isRotating { get; set; }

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
