namespace Whale.Shooters.Archer;

/// <summary>
/// The archer flies up and down and shoots to the right. The player controls the archer with buttons, or taps an enemy that the archer
/// should shoot.
/// </summary>
public sealed class BwPlayer : Component
{
    /// <summary>The archer shoots when the vertical distance to the tapped enemy is smaller than this.</summary>
    const float AimTolerance = 0.1f;

    // Vertical range in which the archer can fly. The window shows at least the range from -5.4 to 5.4.
    public float minY = -4;
    public float maxY = 4;

    /// <summary>Units per second.</summary>
    public float moveSpeed = 5;

    /// <summary>Units per second.</summary>
    public float arrowSpeed = 15;

    /// <summary>Seconds between two arrows.</summary>
    public float shootCooldown = 0.3f;

    public Figure figure;
    public Node bow;
    public Button moveUpButton, moveDownButton, shootButton;

    BwGameManager game = null!;
    Aim aim = null!;
    double nextShotTime;

    /// <summary>Vertical position to which the archer flies after a tap. Null if the player steers with the buttons instead.</summary>
    float? goalY;

    /// <summary>Vertical speed in units per second. Positive values are upwards.</summary>
    public float Speed { get; private set; }

    bool CanShoot => game.IsLevelOn && Time.Now >= nextShotTime;

    protected override void OnStart()
    {
        game = World.Find<BwGameManager>()!;
        aim = Node.Add(new Aim { MaxDistance = 1.5f });
        shootButton.OnPress(() =>
        {
            // While a finger aims at an enemy, the archer shoots by itself. A second finger or the space bar has no effect then.
            var isAimingByTouch = World.Pointer.IsHeldInWorld;
            if (!isAimingByTouch) TryShoot();
        });
    }

    public void ResetPlayer()
    {
        Node.Position2D = Node.Position2D with { Y = 0 };
        goalY = null;
        figure.GetUp();
    }

    protected override void OnUpdate()
    {
        // Time.Delta is a divisor below.
        var isPaused = Time.Delta == 0;
        if (isPaused) return;
        Speed = 0;
        if (!game.IsLevelOn) return;
        var wantedSpeed = Steer() * moveSpeed;
        if (wantedSpeed == 0) return;

        var oldY = Node.Position2D.Y;
        var newY = Math.Clamp(oldY + wantedSpeed * Time.Delta, minY, maxY);
        Node.Position2D = Node.Position2D with { Y = newY };
        // At the top and at the bottom, the archer is slower than the player wants.
        Speed = (newY - oldY) / Time.Delta;
    }

    /// <summary>
    /// Returns the direction in which the archer should fly, from -1 (down) to 1 (up). Shoots as soon as the archer has reached the height
    /// of the tapped enemy.
    /// </summary>
    float Steer()
    {
        var buttonDirection = Steering.ByButtons(moveDownButton, moveUpButton);
        if (buttonDirection != 0)
        {
            goalY = null;
            aim.Deselect();
            return buttonDirection;
        }

        // The enemy nearest to the finger is selected. A moment later the aim is locked on it, even if the finger has been lifted.
        if (aim.AimAtNearest(World.FindAll<BwEnemy>()) is { } targetPosition)
        {
            goalY = targetPosition.Y;
            var isAtSameHeight = MathF.Abs(targetPosition.Y - Node.Position2D.Y) < AimTolerance;
            if (aim.IsLockedOn && isAtSameHeight) TryShoot();
        }
        return DirectionToGoal();
    }

    /// <summary>Returns a direction from -1 to 1. Near the goal it is smaller, so that the archer stops exactly there.</summary>
    float DirectionToGoal()
    {
        if (goalY is not { } y) return 0;
        var offset = Math.Clamp(y, minY, maxY) - Node.Position2D.Y;
        return Math.Clamp(offset / (moveSpeed * Time.Delta), -1, 1);
    }

    void TryShoot()
    {
        if (!CanShoot) return;
        nextShotTime = Time.Now + shootCooldown;
        var start = Node.Position2D + new Vector2(0.8f, 0);
        BwArrow.Shoot(Templates.PlayerArrow, game.Node, start, new(arrowSpeed, 0));
        Sound.Play(Sounds.Arrow);
        bow.PunchScale(1.25f);
    }

    protected override void OnContactStart(Contact contact)
    {
        if (!game.IsLevelOn || contact.OtherNode.Get<BwArrow>() is not { isPlayerArrow: false } enemyArrow) return;
        enemyArrow.Vanish();
        figure.Fall();
        ShakeScreen();
        game.GameLose();
    }
}
