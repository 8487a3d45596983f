namespace Whale.Shooters.Archer;

/// <summary>
/// The archer flies up and down and shoots to the right, one arrow at a time. The player controls the archer with buttons, or taps an enemy
/// that the archer should shoot.
/// </summary>
public sealed class BwPlayer : Component
{
    /// <summary>Units per second.</summary>
    const float arrowSpeed = 15;

    public const float minY = -4, maxY = 4;

    /// <summary>Seconds between two arrows.</summary>
    const float shootCooldown = 0.3f;

    /// <summary>The archer shoots when the vertical distance to the tapped enemy is smaller than this.</summary>
    const float AimTolerance = 0.1f;

    /// <summary>Seconds after a miss until the archer can shoot again, so that it doesn't pay to shoot at random.</summary>
    const float FetchSeconds = 2.5f;

    /// <summary>Units per second.</summary>
    public float moveSpeed = 5;

    public Figure look;
    public Node bow;
    public Button moveUpButton, moveDownButton, shootButton;

    BwGameManager game = null!;
    Aim aim = null!;
    double nextShot;

    /// <summary>The archer's arrow while it is flying, otherwise null.</summary>
    Node? arrow;

    /// <summary>Vertical position to which the archer flies after a tap. Null if the player steers with the buttons instead.</summary>
    float? goal;

    /// <summary>Vertical speed in units per second. Positive values are upwards.</summary>
    public float Speed { get; private set; }

    protected override void OnStart()
    {
        (game, aim) = (World.Find<BwGameManager>()!, Node.Add(new Aim { MaxDistance = 1.5f }));
        shootButton.OnPress(() =>
        {
            if (!World.Pointer.IsHeldInWorld) TryShoot();
        });
    }

    public void ResetPlayer()
    {
        (Node.Position2D, goal) = (Node.Position2D with { Y = 0 }, null);
        look.GetUp();
        bow.Show();
    }

    protected override void OnUpdate()
    {
        if (Time.Delta == 0) return;
        Speed = game.IsLevelOn ? Steer() * moveSpeed : 0;
        if (Speed == 0) return;
        var (position, last) = (Node.Position2D, Node.Position2D.Y);
        Node.Position2D = position with { Y = Math.Clamp(last + Speed * Time.Delta, minY, maxY) };
        Speed = (Node.Position2D.Y - last) / Time.Delta;
    }

    /// <summary>Returns the direction in which the archer should fly, from -1 (down) to 1 (up).</summary>
    float Steer()
    {
        var steered = Steering.ByButtons(moveDownButton, moveUpButton);
        if (steered != 0)
        {
            goal = null;
            aim.Deselect();
        }
        else if (aim.SelectNearest(World.FindAll<BwEnemy>()) is { } position)
        {
            goal = position.Y;
            if (aim.IsLockedOn && MathF.Abs(position.Y - Node.Position2D.Y) < AimTolerance) TryShoot();
        }
        if (goal is not { } height) return steered;
        return Math.Clamp((Math.Clamp(height, minY, maxY) - Node.Position2D.Y) / (moveSpeed * Time.Delta), -1, 1);
    }

    bool TryShoot()
    {
        if (!game.IsLevelOn || game.IsCoolingDown || Time.Now < nextShot || arrow) return false;
        nextShot = Time.Now + shootCooldown;
        arrow = BwArrow.Shoot(Templates.PlayerArrow, game.Node, Node.Position2D + new Vector2(0.8f, 0), new(arrowSpeed, 0));
        Sound.Play(Sounds.Arrow);
        bow.PunchScale(1.25f);
        return true;
    }

    public void OnMiss()
    {
        game.CoolDown(FetchSeconds, shootButton);
        bow.Hide();
        After(FetchSeconds, bow.Show);
        look.MarkWrong();
    }

    protected override void OnContactStart(Contact contact)
    {
        if (!game.IsLevelOn || contact.OtherNode.Get<BwArrow>() is not { isPlayerArrow: false } arrow) return;
        arrow.Vanish();
        look.Fall();
        ShakeScreen();
        game.GameLose();
    }
}
