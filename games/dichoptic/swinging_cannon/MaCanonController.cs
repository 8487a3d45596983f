namespace Whale.Dichoptic.SwingingCannon;

/// <summary>Swings to and fro by itself, and shoots where it points.</summary>
public sealed class MaCanonController : Component
{
    /// <summary>From the axle to where a monster may begin.</summary>
    const float MouthRoom = 3;

    /// <summary>Degrees to either side.</summary>
    public float maxRotationAngle = 70;

    /// <summary>Degrees a second.</summary>
    public float rotationSpeed = 30;

    public float bulletSpeed = 10;

    public Template bulletPrefab;

    /// <summary>Where balls come out.</summary>
    public Node firePoint;

    /// <summary>What is seen of the cannon. It kicks back at each shot.</summary>
    public Node barrel;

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

    /// <summary>Whether it can hit something there: within its swing, and not right at its mouth.</summary>
    public bool Reaches(Vector2 place)
    {
        var way = place - Node.Position2D;
        return way.Length() > MouthRoom && MathF.Atan2(MathF.Abs(way.X), way.Y) * Angles.Degrees < maxRotationAngle;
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
