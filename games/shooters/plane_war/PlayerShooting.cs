namespace Whale.Shooters.PlaneWar;

/// <summary>Makes the plane shoot automatically. Each power-up that the plane collects lets it fire more shots at a time.</summary>
public sealed class PlayerShooting : Component
{
    /// <summary>Vertical offset of the guns in the wings. Their muzzles are at the front edge of the wings.</summary>
    const float WingGunY = 0.3f;

    /// <summary>Quieter than usual, because each volley plays the sound.</summary>
    const float ShotVolume = 0.56f;

    // Offsets from the middle of the plane to the muzzles of its guns.
    static readonly Vector2 LeftGun = new(-0.8f, WingGunY);
    static readonly Vector2 CentralGun = new(0, 0.9f);
    static readonly Vector2 RightGun = new(0.8f, WingGunY);

    /// <summary>The shots of a volley for each weapon power, with angles in degrees.</summary>
    static readonly (Vector2 Gun, float Angle)[][] Volleys =
    [
        [(CentralGun, 0)],
        [(RightGun, 0), (LeftGun, 0)],
        [(CentralGun, 0), (RightGun, -5), (LeftGun, 5)],
        [(CentralGun, 0), (RightGun, -5), (LeftGun, 5), (LeftGun, 15), (RightGun, -15)],
    ];

    /// <summary>Volleys per second.</summary>
    public float fireRate = 3;

    /// <summary>Number of hits for which each shot counts.</summary>
    public int damage = 1;

    /// <summary>
    /// Determines how many shots a volley has. Each round begins with the value that the scene sets, and each power-up raises it by 1.
    /// </summary>
    public int weaponPower = 1;

    /// <summary>Highest <see cref="weaponPower"/> that the plane gets from power-ups. Above 4, the volleys stay the same.</summary>
    public int maxweaponPower = 4;

    int initialPower;

    /// <summary>Time of the next volley.</summary>
    double nextFire;

    protected override void OnCreate() => initialPower = weaponPower;

    /// <summary>Ends the effect of all power-ups.</summary>
    public void ResetPower() => weaponPower = initialPower;

    protected override void OnUpdate()
    {
        if (Time.Now < nextFire) return;
        nextFire = Time.Now + 1 / fireRate;
        Sound.Play(Sounds.Shot, ShotVolume);
        var gameNode = World.Find<GameManager>()!.Node;
        var volley = Volleys[Math.Min(weaponPower, Volleys.Length) - 1];
        foreach (var (gun, angle) in volley)
        {
            var shot = Templates.Shot.Instantiate(gameNode, Node.Position + new Vector3(gun, 0));
            shot.LocalAngle = angle;
            shot.Get<Projectile>()!.damage = damage;
            MuzzleFlash.Show(Node, gun, Color.Hex("#C9F9FF"));
        }
    }
}
