namespace Whale.Shooters.PlaneWar;

/// <summary>Makes the plane shoot automatically. Each present that the plane collects lets it fire more shots at a time.</summary>
public sealed class PlayerShooting : Component
{
    public const int MaxWeaponPower = 4;

    const float Left = -0.8f, Right = 0.8f;

    /// <summary>Quieter than usual, because the sound is played three times per second.</summary>
    const float ShotVolume = 0.56f;

    /// <summary>The shots of a volley for each weapon power, with angles in degrees.</summary>
    static readonly (float Gun, float Angle)[][] Volleys =
    [
        [(0, 0)],
        [(Right, 0), (Left, 0)],
        [(0, 0), (Right, -5), (Left, 5)],
        [(0, 0), (Right, -5), (Left, 5), (Left, 15), (Right, -15)],
    ];

    /// <summary>Volleys per second.</summary>
    const float fireRate = 3;

    public int weaponPower = 1;

    double nextFire;

    protected override void OnUpdate()
    {
        if (Time.Now < nextFire) return;
        nextFire = Time.Now + 1 / fireRate;
        Sound.Play(Sounds.Shot, ShotVolume);
        foreach (var (gun, angle) in Volleys[weaponPower - 1])
            Templates.Shot.Instantiate(World.Find<GameManager>()!.Node, Node.Position + new Vector3(gun, 0.9f, 0)).LocalAngle = angle;
    }
}
