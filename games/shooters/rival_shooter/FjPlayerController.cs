namespace Whale.Shooters.RivalShooter;

/// <summary>The ship. It flies left and right near the lower edge, and shoots upwards automatically.</summary>
public sealed class FjPlayerController : Component
{
    public const float Height = -3.5f;

    const int MaxFireRateUpgrades = 5;

    /// <summary>Quieter than usual, because the sound is played up to six times per second.</summary>
    const float ShotVolume = 0.56f;

    /// <summary>Seconds for which the ship is invulnerable after it has lost its shield.</summary>
    const float Mercy = 0.8f;

    /// <summary>Units per second.</summary>
    const float moveSpeed = 5;

    /// <summary>Seconds between two shots without power-ups.</summary>
    const float baseFireRate = 0.5f;

    /// <summary>Largest horizontal distance between the ship and the middle of the screen.</summary>
    public float xBoundary;

    public Node shieldObject;
    public Button leftMoveButton, rightMoveButton;

    FjGameManager game = null!;
    bool hasDoubleFire, hasLaser;
    int fireRateUpgradeCount;
    double nextFireTime, safeUntil;

    public int currentLevel { get; private set; } = 1;

    float fireRate => baseFireRate * MathF.Pow(0.8f, fireRateUpgradeCount);

    protected override void OnStart() => game = World.Find<FjGameManager>()!;

    public void ResetPlayer()
    {
        (currentLevel, fireRateUpgradeCount, hasDoubleFire, hasLaser) = (1, 0, false, false);
        shieldObject.Hide();
        this.SetPicture(Props.Ships[0]);
        this.StopTweens();
        (Node.Position2D, Node.UniformScale) = (new(0, Height), 0);
        this.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
    }

    public void Vanish()
    {
        this.StopTweens();
        Burst.ShowAt(game.Node, Node.Position, BurstLook.Puff, width: 8);
        this.ScaleTo(0, 0.5f).Ease(Ease.InBack);
    }

    protected override void OnUpdate()
    {
        if (!game.IsPlaying) return;
        var direction = Steering.ByButtons(leftMoveButton, rightMoveButton);
        if (direction == 0 && World.Pointer.IsHeldInWorld) direction = Math.Clamp(DirectionToPointer(), -1, 1);
        Node.Position2D = new(Math.Clamp(Node.Position2D.X + direction * moveSpeed * Time.Delta, -xBoundary, xBoundary), Height);
        Node.LocalAngle = -8 * direction;
        if (Time.Now < nextFireTime) return;
        nextFireTime = Time.Now + fireRate;
        Fire();
    }

    /// <summary>
    /// Returns the direction to the finger: negative for left, positive for right. Near the finger, the value gets close to 0, so that the
    /// ship slows down and stops there.
    /// </summary>
    float DirectionToPointer() => (World.Pointer.ScreenToWorld(Input.PointerPosition).X - Node.Position2D.X) * 4;

    void Fire()
    {
        var shot = hasLaser ? Templates.Laser : Templates.Bullet;
        foreach (var aside in hasDoubleFire ? (ReadOnlySpan<float>)[-0.3f, 0.3f] : [0]) shot.Instantiate(game.Node, Node.Position + new Vector3(aside, 1, 0));
        Sound.Play(Sounds.Shot, ShotVolume);
    }

    public void ApplyPowerUp(FjPowerUpType type)
    {
        switch (type)
        {
            case FjPowerUpType.FireRate: fireRateUpgradeCount = Math.Min(fireRateUpgradeCount + 1, MaxFireRateUpgrades); break;
            case FjPowerUpType.DoubleFire: hasDoubleFire = true; break;
            case FjPowerUpType.Laser: (hasDoubleFire, hasLaser) = (false, true); break;
            case FjPowerUpType.Shield: shieldObject.Show(); break;
        }
    }

    /// <summary>Upgrades the ship to a level. Does nothing if the ship already has this level or a higher one.</summary>
    public void UpgradePlayer(int level)
    {
        if (currentLevel >= level) return;
        currentLevel = level;
        this.SetPicture(Props.Ships[level - 1]);
        this.PunchScale(1.5f);
        this.ShowBurst();
        Sound.Play(Sounds.LevelUp);
    }

    protected override void OnContactStart(Contact contact)
    {
        if (!game.IsPlaying || contact.OtherNode.Tag != Templates.Obstacle || Time.Now < safeUntil) return;
        if (contact.OtherNode.Get<FjBullet>() != null) contact.OtherNode.Destroy();
        ShakeScreen();
        if (!shieldObject.IsActiveInTree)
        {
            game.GameOver();
            return;
        }
        shieldObject.Hide();
        safeUntil = Time.Now + Mercy;
        Burst.ShowAt(game.Node, Node.Position, BurstLook.Bubbles, width: 5);
        Sound.Play(Sounds.Pop);
    }
}
