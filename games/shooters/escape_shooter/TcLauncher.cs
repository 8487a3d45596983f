namespace Whale.Shooters.EscapeShooter;

/// <summary>Turns steadily and shoots where it points.</summary>
public sealed class TcLauncher : Component
{
    const float bulletSpeed = 10;

    /// <summary>Degrees a second, counter-clockwise.</summary>
    public float rotationSpeed = 30;

    public bool isRotating;
    public Template bulletPrefab;
    public Node firePoint;

    /// <summary>What is seen of it. It kicks back at each shot.</summary>
    public Node barrel;

    protected override void OnUpdate()
    {
        if (isRotating) Node.Angle += rotationSpeed * Time.Delta;
    }

    public void FireBullet(Node bulletParent)
    {
        bulletPrefab.Instantiate(bulletParent, firePoint.Position).Get<TcBullet>()!.Initialize(Angles.Direction(Node.Angle + 90) * bulletSpeed);
        Sound.Play(Sounds.Shot);
        barrel.LocalPosition2D = new(0, -0.25f);
        barrel.MoveTo(default, 0.15f);
    }
}
