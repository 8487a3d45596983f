namespace Whale.Runners.HeroDash;

/// <summary>
/// A dolphin that swims forward by itself. It jumps out of the water, dives, and dashes through obstacles that can break.
/// </summary>
public sealed class xqcHero : Component
{
    /// <summary>Vertical speed at the start of a dive, as a fraction of <see cref="jumpForce"/>.</summary>
    const float DiveFraction = 0.6f;

    /// <summary>A jumping hero loses about this fraction of its additional forward speed per second.</summary>
    const float AirFriction = 0.6f;

    /// <summary>Speed in units per second, before it is multiplied by the <see cref="SpeedCoefficient"/>.</summary>
    public float runningSpeed = 15;

    /// <summary>Vertical speed at the start of a jump, in units per second. Below 9, the hero hardly gets over the rocks.</summary>
    public float jumpForce = 15;

    /// <summary>Additional forward speed at the start of a jump, in units per second.</summary>
    public float jumpUpHorizontalSpeed = 5;

    /// <summary>Acceleration towards the water's surface, both in the air and under water, in units per second squared.</summary>
    public float gravity = 40;

    /// <summary>Distance after which a dash ends. A jump or a dive ends it, too.</summary>
    public float dashLength = 20;

    /// <summary>Speed multiplier during a dash.</summary>
    public float dashStrength = 2;

    public Node look;

    /// <summary>Follows the hero during a dash.</summary>
    public Trail trail;

    /// <summary>Foam that follows the hero for as long as it swims.</summary>
    public Trail wake;

    public Button jumpUpButton, jumpDownButton, dashButton;

    JumpType currentJumpType;

    /// <summary>Speed of a jump or a dive, which is added to the forward speed.</summary>
    Vector2 velocity;

    /// <summary>Horizontal position at which the last dash began.</summary>
    float dashStartPosition;

    /// <summary>Speed multiplier. It depends on the difficulty.</summary>
    public float SpeedCoefficient { get; set; } = 1;

    /// <summary>Whether the hero swims. False before the start and after a crash.</summary>
    public bool IsAlive { get; set; }

    public bool IsDashing { get; private set; }

    /// <summary>Whether the hero is above or below the water's surface.</summary>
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
        IsAlive = false;
        currentJumpType = JumpType.None;
        DashEnd();
        look.StopTweens();
        look.LocalAngle = 0;
        Node.Position2D = new(x, 0);
        // Otherwise, both trails would lead from the last position to the new one when the hero starts.
        trail.Clear();
        wake.Clear();
    }

    protected override void OnUpdate()
    {
        wake.IsEmitting = IsAlive;
        if (!IsAlive) return;
        if (IsDashing && Node.Position2D.X - dashStartPosition >= dashLength) DashEnd();
        var speed = runningSpeed * SpeedCoefficient * (IsDashing ? dashStrength : 1);
        Node.Position2D += new Vector2(speed * Time.Delta, 0);
        if (IsJumping) ContinueJump();

        // The hero points in the direction in which it moves, and rocks a little.
        var angle = IsJumping ? MathF.Atan2(velocity.Y, speed + velocity.X) * Angles.ToDegrees : 0;
        look.LocalAngle = angle + 3 * MathF.Sin(Time.AnimationNow * 9);
    }

    /// <summary>Returns approximately how far the hero moves forward in a jump or a dive.</summary>
    /// <param name="speedCoefficient">The <see cref="SpeedCoefficient"/> during the jump.</param>
    internal float JumpLength(JumpType type, float speedCoefficient)
    {
        var verticalSpeed = type == JumpType.Up ? jumpForce : DiveFraction * jumpForce;
        var seconds = 2 * verticalSpeed / gravity;
        return (runningSpeed * speedCoefficient + jumpUpHorizontalSpeed) * seconds;
    }

    void PerformJump(JumpType type)
    {
        if (!IsAlive || IsJumping) return;
        DashEnd();
        currentJumpType = type;
        var isUp = type == JumpType.Up;
        velocity = new(jumpUpHorizontalSpeed, isUp ? jumpForce : -DiveFraction * jumpForce);
        Sound.Play(isUp ? Sounds.Jump : Sounds.Whoosh, volume: 0.7f);
        Splash();
    }

    void ContinueJump()
    {
        // 1 above the surface, -1 below. Gravity pulls the hero back to the surface from both sides.
        var side = currentJumpType == JumpType.Up ? 1 : -1;
        Node.Position2D += velocity * Time.Delta;
        var slowerX = velocity.X * MathF.Exp(-AirFriction * Time.Delta);
        velocity = new(slowerX, velocity.Y - side * gravity * Time.Delta);

        // If the game is paused right after take-off, the hero is still exactly at the surface, but the jump goes on.
        var isMovingAway = velocity.Y * side > 0;
        var isStillAway = Node.Position2D.Y * side > 0;
        if (isMovingAway || isStillAway) return;
        currentJumpType = JumpType.None;
        Node.Position2D = Node.Position2D with { Y = 0 };
        Splash();
    }

    void Splash()
    {
        Burst.ShowAt(World.SceneRoot, Node.Position, BurstLook.Drops, Color.Hex("#E4F8FF"), width: 4).Order = 6;
        Sound.Play(Sounds.Splash, volume: 0.3f);
    }

    void Dash()
    {
        if (!IsAlive || IsDashing) return;
        IsDashing = true;
        trail.IsEmitting = true;
        dashStartPosition = Node.Position2D.X;
        look.PunchScale(1.3f);
        Sound.Play(Sounds.Whoosh);
    }

    void DashEnd()
    {
        IsDashing = false;
        trail.IsEmitting = false;
    }

    protected override void OnContactStart(Contact contact)
    {
        if (!IsAlive) return;
        if (IsDashing && contact.OtherNode.Get<xqcDestructible>() is { } wall) wall.Break();
        else GameOver();
    }

    /// <summary>Lets the hero float to the surface, on its back.</summary>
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
