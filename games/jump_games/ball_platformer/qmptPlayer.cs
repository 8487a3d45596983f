namespace Whale.Jumps.BallPlatformer;

/// <summary>The ball, which rolls, jumps and climbs vines.</summary>
public sealed class qmptPlayer : Component
{
    public const float Radius = 0.6f;

    /// <summary>Tag of the vines on which the ball can climb. The word is Chinese for an item in a game.</summary>
    public const string VineTag = "daoju";

    /// <summary>Highest speed of the rolling ball without a power-up, in units per second.</summary>
    const float TopSpeed = 6;

    /// <summary>Factor for the world's gravity, except on a vine.</summary>
    public const float GravityScale = 2;

    /// <summary>The ball jumps if the finger is above it at an angle of more than 37 degrees. This is the sine of that angle.</summary>
    const float MinJumpDirectionY = 0.6f;

    /// <summary>The ball doesn't roll if the joystick is pulled sideways by less than this fraction of its range.</summary>
    const float MinJoystickOffset = 0.1f;

    /// <summary>A touch that lasts no longer than this is a tap: the ball rolls to the tapped point.</summary>
    const float MaxTapSeconds = 0.3f;

    /// <summary>The ball jumps automatically if the ground ahead is lower by more than this.</summary>
    const float MinGapDepth = 1.2f;

    /// <summary>The ball doesn't jump automatically if the tapped point is nearer than this.</summary>
    const float MinGapDistance = 1.2f;

    /// <summary>The ball has arrived when its horizontal distance from the tapped point is smaller than this.</summary>
    const float ArrivalDistance = 0.1f;

    public Joystick m_Joystick;
    public Button jumpButton;

    Node shadow = null!;
    SoundSource rollSound = null!;

    /// <summary>The moving object that the ball rests on, or null.</summary>
    Body2D? movingGround;

    /// <summary>Side on which the ball is blocked: -1 left, 1 right, 0 neither.</summary>
    float blockedSide;

    /// <summary>Horizontal position of the tapped point. Null when the ball has arrived there.</summary>
    float? tappedX;

    /// <summary>Seconds since the current touch began.</summary>
    float touchSeconds;

    /// <summary>Whether the touch began outside the buttons. A thumb that slides off a button must not move the ball.</summary>
    bool isFingerInGame;

    int vinesTouched;

    // Times at which the power-ups end.
    double speedBoostEnd;
    double jumpBoostEnd;

    public required qmptGameControl Game { get; init; }

    /// <summary>Called when the ball has burst or sunk. It passes itself to the result page, which can also show a bomb.</summary>
    public required Action<Entity> Smashed;

    /// <summary>Whether the ball has touched the ground since it was last thrown up.</summary>
    public bool m_CanJump { get; private set; }
    public bool m_IsClimbing => vinesTouched > 0;
    bool IsRolling => m_CanJump && !m_IsClimbing && MathF.Abs(Body.Velocity.X) > Game.m_RollSoundThreshold;

    Body2D Body => Node.Get<Body2D>()!;

    /// <summary>Horizontal speed relative to the ground, which can move.</summary>
    float SpeedOnGround => Body.Velocity.X - (movingGround ? movingGround.Velocity.X : 0);

    bool IsTouched => isFingerInGame && World.Pointer.IsHeldInWorld;

    float FingerX => World.Pointer.PositionInWorld.X;

    /// <summary>Direction from the ball to the finger, or zero if no finger touches the screen. Fingers on buttons don't count.</summary>
    Vector2 DirectionToFinger => IsTouched ? Steering.ToPointer(this) : default;

    /// <summary>Horizontal offset from the ball to the finger or the tapped point, or 0 if there is neither.</summary>
    float OffsetToTarget
    {
        get
        {
            var ballX = Node.Position2D.X;
            if (IsTouched) return FingerX - ballX;
            return tappedX is { } x ? x - ballX : 0;
        }
    }

    /// <summary>Whether the child lets the ball jump, or the ball has to jump to reach the finger or the tapped point.</summary>
    bool NeedsJump
    {
        get
        {
            if (jumpButton.IsHeld || DirectionToFinger.Y > MinJumpDirectionY) return true;
            return IsBlocked || IsAtGap;
        }
    }

    /// <summary>Whether a wall is between the ball and the finger or the tapped point.</summary>
    bool IsBlocked => OffsetToTarget * blockedSide > 0;

    /// <summary>Whether the ball is about to fall into a gap on its way to a tapped point.</summary>
    bool IsAtGap
    {
        get
        {
            if (tappedX == null || MathF.Abs(OffsetToTarget) < MinGapDistance) return false;
            var frontOfBall = Node.Position2D + new Vector2(MathF.CopySign(Radius, OffsetToTarget), 0);
            if (World.Physics2D.Raycast(frontOfBall, -Vector2.UnitY) is not { } ground) return true;
            return ground.Distance > Radius + MinGapDepth;
        }
    }

    protected override void OnCreate()
    {
        rollSound = Node.Add(new SoundSource { Clip = Sounds.Rolling, Loops = true, Volume = 0.6f });
        shadow = Node.Parent!.AddChild("Shadow");
        shadow.AddPicture(Props.Shadow, Radius * 2).Order = 1;
    }

    // ---- Input and movement ----

    protected override void OnUpdate()
    {
        UpdateTappedPoint();
        if (m_CanJump && !m_IsClimbing && NeedsJump) Jump();
        if (IsRolling != rollSound.IsPlaying) PlayRollSound(IsRolling);
        Node.FindChild("Look")!.LocalAngle -= SpeedOnGround * Time.Delta / Radius * Angles.ToDegrees;
    }

    void UpdateTappedPoint()
    {
        if (Input.WasPointerPressed) isFingerInGame = World.Pointer.WasPressedInWorld;
        if (!IsTouched)
        {
            touchSeconds = 0;
            return;
        }
        touchSeconds += Time.Delta;
        // Each touch counts as a tap at first. When it gets too long for a tap, the ball loses its target, so that it stops when the finger
        // is lifted.
        var canBeTap = touchSeconds < MaxTapSeconds;
        tappedX = canBeTap ? FingerX : null;
    }

    void Jump()
    {
        var boost = Time.Now < jumpBoostEnd ? Game.jumpBoost : 0;
        Bounce(Game.m_JumpForce + boost);
        Sound.Play(Sounds.Jump);
    }

    /// <summary>Throws the ball up, even if it was falling fast.</summary>
    /// <param name="upwardSpeed">Units per second.</param>
    public void Bounce(float upwardSpeed)
    {
        Body.Velocity = new(Body.Velocity.X, upwardSpeed);
        m_CanJump = false;
    }

    void PlayRollSound(bool isRolling)
    {
        if (isRolling) rollSound.Play();
        else rollSound.Stop();
    }

    protected override void OnFixedUpdate()
    {
        var direction = m_Joystick.Direction.X;
        if (MathF.Abs(direction) < MinJoystickOffset) direction = 0;
        var hasArrived = MathF.Abs(OffsetToTarget) < ArrivalDistance;
        if (direction != 0 || hasArrived) tappedX = null;
        if (direction == 0) direction = Math.Clamp(OffsetToTarget, -1, 1);

        Body.GravityScale = m_IsClimbing ? 0 : GravityScale;
        if (m_IsClimbing) Climb(direction);
        else Roll(direction);

        // The next contacts set both again.
        movingGround = null;
        blockedSide = 0;
    }

    void Climb(float direction)
    {
        // The ball climbs over a wall that is in its way, unless the finger points down.
        var isFingerBelow = DirectionToFinger.Y < -MinJumpDirectionY;
        var climbsOverWall = IsBlocked && !isFingerBelow;
        var steeringY = m_Joystick.Direction.Y + DirectionToFinger.Y;
        var up = jumpButton.IsHeld || climbsOverWall ? 1 : steeringY;
        Body.Velocity = new Vector2(direction, up) * Game.m_ClimbSpeed;
    }

    void Roll(float direction)
    {
        var boost = Time.Now < speedBoostEnd ? Game.speedBoost : 0;
        var rollingForce = direction * (Game.m_MoveSpeed + boost);
        // At the top speed, the braking force is as strong as the force that rolls the ball.
        var brakingForce = Game.m_MoveSpeed / TopSpeed * SpeedOnGround;
        Body.AddForce(new(rollingForce - brakingForce, 0));
    }

    /// <summary>Moves the ball's shadow to the ground below, where the ball would land.</summary>
    protected override void OnLateUpdate()
    {
        if (World.Physics2D.Raycast(Node.Position2D, -Vector2.UnitY) is not { } ground)
        {
            shadow.UniformScale = 0;
            return;
        }
        shadow.UniformScale = Node.FindChild("Look")!.UniformScale / (1 + ground.Distance * 0.1f);
        shadow.Position2D = ground.Point;
    }

    protected override void OnDisable()
    {
        PlayRollSound(false);
        if (shadow) shadow.UniformScale = 0;
    }

    // ---- Contacts ----

    protected override void OnContactStart(Contact contact)
    {
        // After a landing, the ball stops until the next tap. So each tap leads the ball over one obstacle at most.
        var hasLanded = contact.Normal.Y > 0.5f;
        if (hasLanded) tappedX = null;

        switch (contact.OtherNode.Tag)
        {
            case "Ground": m_CanJump = true; break;
            case VineTag: vinesTouched++; break;
            case "Water": Splash(); break;
            case "FallDetector": LoseSunkenBall(contact.OtherNode); break;
        }
    }

    protected override void OnContact(Contact contact)
    {
        var isBelow = contact.Normal.Y > 0.5f;
        var isBeside = MathF.Abs(contact.Normal.X) > 0.5f;
        if (isBelow) movingGround = contact.Other.Body as Body2D;
        else if (isBeside && contact.OtherNode.Tag == "Ground") blockedSide = -contact.Normal.X;
    }

    protected override void OnContactEnd(Contact contact)
    {
        if (contact.OtherNode.Tag == VineTag) vinesTouched--;
    }

    // ---- Power-ups ----

    public void ApplySpeedBoost() => speedBoostEnd = Time.Now + Game.powerUpDuration;
    public void ApplyJumpBoost() => jumpBoostEnd = Time.Now + Game.powerUpDuration;

    /// <summary>Makes the ball smaller or larger for a while. After that, it returns to its usual size as soon as there is room.</summary>
    public void ApplySizeChange(float scaleMultiplier)
    {
        StopCoroutines();
        Resize(scaleMultiplier);
        Run(ResizeBack());
    }

    IEnumerator<Wait> ResizeBack()
    {
        yield return Wait.Seconds(Game.powerUpDuration);
        yield return Wait.While(HasNoRoom);
        Resize(1);
    }

    /// <summary>Whether a ball of the usual size would touch the ground or a ceiling.</summary>
    bool HasNoRoom()
    {
        // The centre of a shrunk ball is half a radius above the ground. So this circle reaches from 0.2 to 2 radii above the ground: up to
        // the top of a usual ball, but not down to the ground itself. An enlarged ball surrounds the whole circle, so it always has room.
        var circleCenter = Node.Position2D + new Vector2(0, Radius * 0.6f);
        const float circleRadius = Radius * 0.9f;
        return World.Physics2D.OverlapCircle(circleCenter, circleRadius).Exists(other => other.Node.Tag == "Ground");
    }

    void Resize(float scale)
    {
        Node.Get<CircleCollider>()!.Radius = Radius * scale;
        Node.FindChild("Look")!.ScaleTo(scale, 0.2f);
    }

    // ---- Losing the ball ----

    /// <summary>Bursts the ball. It fades out where it is, so that the child sees what it hit.</summary>
    public void Smash()
    {
        if (!IsEnabled) return;
        Stop();
        Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Bubbles);
        Sound.Play(Sounds.Pop);
        Node.FadeTo(0, 0.2f).Then(Node.Hide);
        Smashed(this);
    }

    void Splash()
    {
        Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Drops, Theme.White, width: 4).Order = 4;
        Sound.Play(Sounds.Splash);
    }

    /// <summary>Ends the round, and brings the ball back to the surface of the water, so that the child sees why.</summary>
    void LoseSunkenBall(Node fallDetector)
    {
        if (!IsEnabled) return;
        Stop();
        var surface = fallDetector.Parent!.Position2D;
        var maxOffset = fallDetector.Get<BoxCollider2D>()!.Size.X / 2 - Radius;
        var x = Math.Clamp(Node.Position2D.X, surface.X - maxOffset, surface.X + maxOffset);
        Node.Position2D = new(x, surface.Y + 0.15f);
        Node.FindChild("Look")!.LocalAngle = 0;
        Smashed(this);
    }

    void Stop()
    {
        IsEnabled = false;
        Body.Type = BodyType.Kinematic;
        Body.Velocity = default;
    }
}
