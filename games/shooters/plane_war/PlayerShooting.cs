namespace Whale.Shooters.PlaneWar;

/// <summary>Shoots by itself. Each present makes the volley larger.</summary>
public sealed class PlayerShooting : Component
{
    public const int MaxWeaponPower = 4;

    const float Left = -0.8f, Right = 0.8f;

    /// <summary>Of what is heard three times a second.</summary>
    const float ShotVolume = 0.56f;

    /// <summary>Where the shots of a volley start beside the middle, and at which angle.</summary>
    static readonly (float Gun, float Angle)[][] Volleys =
    [
        [(0, 0)],
        [(Right, 0), (Left, 0)],
        [(0, 0), (Right, -5), (Left, 5)],
        [(0, 0), (Right, -5), (Left, 5), (Left, 15), (Right, -15)],
    ];

    /// <summary>Volleys a second.</summary>
    const float fireRate = 3;

    public int weaponPower = 1;

    double nextFire;

    protected override void OnUpdate()
    {
        if (Time.Now < nextFire) return;
        nextFire = Time.Now + 1 / fireRate;
        Sound.Play(Sounds.Shot, ShotVolume);
        foreach (var (gun, angle) in Volleys[weaponPower - 1])
            Templates.Shot.Instantiate(World.Find<GameManager>()!.Node, Node.Position + new Vector3(gun, 0.9f, 0)).Angle = angle;
    }
}
