namespace Whale.Shooters.PlaneWar;

/// <summary>Makes the plane shoot automatically. Each power-up that the plane collects lets it fire more shots at a time.</summary>
public sealed class PlayerShooting : Component
{
    public const int MaxWeaponPower = 4;

    // Horizontal offsets of the guns under the wings. A third gun is in the middle.
    const float LeftGunX = -0.8f;
    const float RightGunX = 0.8f;

    /// <summary>Vertical offset of all guns.</summary>
    const float GunY = 0.9f;

    /// <summary>Volleys per second.</summary>
    const float fireRate = 3;

    /// <summary>Quieter than usual, because the sound is played three times per second.</summary>
    const float ShotVolume = 0.56f;

    /// <summary>The shots of a volley for each weapon power, with angles in degrees.</summary>
    static readonly (float GunX, float Angle)[][] Volleys =
    [
        [(0, 0)],
        [(RightGunX, 0), (LeftGunX, 0)],
        [(0, 0), (RightGunX, -5), (LeftGunX, 5)],
        [(0, 0), (RightGunX, -5), (LeftGunX, 5), (LeftGunX, 15), (RightGunX, -15)],
    ];

    /// <summary>Number from 1 to <see cref="MaxWeaponPower"/>.</summary>
    public int weaponPower = 1;

    /// <summary>Time of the next volley.</summary>
    double nextFire;

    protected override void OnUpdate()
    {
        if (Time.Now < nextFire) return;
        nextFire = Time.Now + 1 / fireRate;
        Sound.Play(Sounds.Shot, ShotVolume);
        var gameNode = World.Find<GameManager>()!.Node;
        foreach (var (gunX, angle) in Volleys[weaponPower - 1])
        {
            var shot = Templates.Shot.Instantiate(gameNode, Node.Position + new Vector3(gunX, GunY, 0));
            shot.LocalAngle = angle;
            MuzzleFlash.Show(Node, new(gunX, GunY), Color.Hex("#C9F9FF"));
        }
    }
}
