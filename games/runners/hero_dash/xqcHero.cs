namespace Whale.Runners.HeroDash;

/// <summary>
/// A dolphin that swims forward by itself. It jumps out of the water, dives, and dashes through obstacles that can break.
/// </summary>
public sealed class xqcHero : Component
{
    /// <summary>Units per second.</summary>
    public const float runningSpeed = 15;

    /// <summary>Vertical speed at the start of a jump, in units per second.</summary>
    public const float jumpForce = 15;

    /// <summary>Additional forward speed at the start of a jump, in units per second.</summary>
    public const float jumpUpHorizontalSpeed = 5;

    /// <summary>Acceleration towards the water's surface, both in the air and under water.</summary>
    const float gravity = 40;

    const float dashLength = 20;

    /// <summary>Speed multiplier during a dash.</summary>
    const float dashStrength = 2;

    public Node look;
    public Trail trail;
    public Button jumpUpButton, jumpDownButton, dashButton;

    JumpType currentJumpType;
    Vector2 velocity;
    float dashStartPosition;

    /// <summary>Speed multiplier. It depends on the difficulty.</summary>
    public float SpeedCoefficient { get; set; } = 1;

    /// <summary>False before the start and after a crash.</summary>
    public bool IsAlive { get; set; }

    public bool IsDashing { get; private set; }
    public bool IsJumping => currentJumpType != JumpType.None;

    public Action Died { get; set; } = () => { };

    protected override void OnStart()
    {
        jumpUpButton.OnPress(() => PerformJump(JumpType.Up));
        jumpDownButton.OnPress(() => PerformJump(JumpType.Down));
        dashButton.OnPress(Dash);
    }

    /// <summary>Puts the hero on the surface, where it waits for the start.</summary>
    public void PrepareToRun(float x)
    {
        (IsAlive, currentJumpType) = (false, JumpType.None);
        DashEnd();
        look.StopTweens();
        (Node.Position2D, look.LocalAngle) = (new(x, 0), 0);
    }

    protected override void OnUpdate()
    {
        if (!IsAlive) return;
        if (IsDashing && Node.Position2D.X - dashStartPosition >= dashLength) DashEnd();
        var speed = runningSpeed * SpeedCoefficient * (IsDashing ? dashStrength : 1);
        Node.Position2D += new Vector2(speed * Time.Delta, 0);
        if (currentJumpType != JumpType.None) Fly();
        var angle = currentJumpType == JumpType.None ? 0 : MathF.Atan2(velocity.Y, speed + velocity.X) * Angles.ToDegrees;
        look.LocalAngle = angle + 3 * MathF.Sin((float)Time.Now * 9);
    }

    void Fly()
    {
        var side = currentJumpType == JumpType.Up ? 1 : -1;
        Node.Position2D += velocity * Time.Delta;
        velocity = new(velocity.X * 0.99f, velocity.Y - side * gravity * Time.Delta);
        if (velocity.Y * side > 0 || Node.Position2D.Y * side > 0) return;
        currentJumpType = JumpType.None;
        Node.Position2D = Node.Position2D with { Y = 0 };
        Splash();
    }

    void PerformJump(JumpType type)
    {
        if (!IsAlive || currentJumpType != JumpType.None) return;
        DashEnd();
        currentJumpType = type;
        velocity = new(jumpUpHorizontalSpeed, type == JumpType.Up ? jumpForce : -0.6f * jumpForce);
        Sound.Play(type == JumpType.Up ? Sounds.Jump : Sounds.Whoosh, 0.7f);
        Splash();
    }

    void Splash()
    {
        Burst.ShowAt(World.SceneRoot, Node.Position, BurstLook.Drops, Color.Hex("#E4F8FF"), width: 4).Order = 6;
        Sound.Play(Sounds.Splash, 0.3f);
    }

    void Dash()
    {
        if (!IsAlive || IsDashing) return;
        (IsDashing, trail.IsEmitting, dashStartPosition) = (true, true, Node.Position2D.X);
        look.PunchScale(1.3f);
        Sound.Play(Sounds.Whoosh);
    }

    void DashEnd() => IsDashing = trail.IsEmitting = false;

    protected override void OnContactStart(Contact contact)
    {
        if (!IsAlive) return;
        if (IsDashing && contact.OtherNode.Get<xqcDestructible>() is { } wall) wall.Break();
        else GameOver();
    }

    void GameOver()
    {
        IsAlive = false;
        DashEnd();
        this.ShowBurst(look: BurstLook.Puff);
        look.TurnTo(180, 0.6f);
        this.MoveToLocal(Node.Position2D with { Y = 0 }, 0.6f).Ease(Ease.In);
        Sound.Play(Sounds.Hit);
        ShakeScreen();
        Died();
    }
}
