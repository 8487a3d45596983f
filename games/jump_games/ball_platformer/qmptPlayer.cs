namespace Whale.Jumps.BallPlatformer;

/// <summary>The ball, which rolls, jumps and climbs creepers.</summary>
public sealed class qmptPlayer : Component
{
    public const float Radius = 0.6f;

    /// <summary>Force that rolls the ball while the child steers.</summary>
    const float m_MoveSpeed = 50;

    /// <summary>Additional force while a speed power-up lasts.</summary>
    const float SpeedBoost = 25;

    /// <summary>Resistance that limits the ball to 6 units per second without a power-up.</summary>
    const float Drag = m_MoveSpeed / 6;

    const float m_JumpForce = 10, JumpBoost = 3, m_ClimbSpeed = 4;
    const float m_RollSoundThreshold = 0.5f;

    /// <summary>Seconds for which a power-up lasts.</summary>
    public const float BoostSeconds = 8;

    /// <summary>The ball jumps if the finger is above it at an angle of more than 37 degrees. This is the sine of that angle.</summary>
    const float FingerAbove = 0.6f;

    const float TapSeconds = 0.3f;

    /// <summary>The ball jumps automatically if the ground ahead is lower by more than this.</summary>
    const float Gap = 1.2f;

    /// <summary>The ball has arrived when its horizontal distance from the tapped point is smaller than this.</summary>
    const float Near = 0.1f;

    public Button leftButton, rightButton, jumpButton;

    /// <summary>The moving object that the ball rests on, or null.</summary>
    Body2D? ground;

    /// <summary>Side on which the ball is blocked: -1 left, 1 right, 0 neither.</summary>
    float stepSide;

    /// <summary>Horizontal position of the tapped point. Null when the ball has arrived there.</summary>
    float? goal;

    float pressedFor;

    /// <summary>Whether the touch began outside the buttons. A thumb that slides off a button must not move the ball.</summary>
    bool isFingerInGame;

    Node shadow = null!;
    SoundSource rollSound = null!;
    int creepersTouched;
    double speedEnd, jumpEnd;

    public required Action<Entity> Smashed;

    public bool m_CanJump { get; private set; }
    public bool m_IsClimbing => creepersTouched > 0;
    bool IsRolling => m_CanJump && !m_IsClimbing && MathF.Abs(Body.Velocity.X) > m_RollSoundThreshold;

    Body2D Body => Node.Get<Body2D>()!;

    bool IsTouched => isFingerInGame && World.Pointer.IsHeldInWorld;

    /// <summary>Direction from the ball to the finger, or zero if no finger touches the screen. Fingers on buttons don't count.</summary>
    Vector2 Finger => IsTouched ? Steering.ToPointer(this) : default;

    /// <summary>Horizontal offset from the ball to the finger or the tapped point.</summary>
    float OffsetToFinger => (IsTouched ? World.Pointer.ScreenToWorld(Input.PointerPosition).X : goal ?? Node.Position2D.X) - Node.Position2D.X;

    /// <summary>Whether the ball is about to fall into a gap on its way to a tapped point.</summary>
    bool IsAtBrink
    {
        get
        {
            if (goal == null || MathF.Abs(OffsetToFinger) < Gap) return false;
            var ahead = Node.Position2D + new Vector2(MathF.CopySign(Radius, OffsetToFinger), 0);
            return World.Physics2D.Raycast(ahead, -Vector2.UnitY) is not { } hit || hit.Distance > Radius + Gap;
        }
    }

    protected override void OnCreate()
    {
        rollSound = Node.Add(new SoundSource { Clip = Sounds.Rolling, Loops = true, Volume = 0.6f });
        shadow = Node.Parent!.AddChild("Shadow");
        shadow.AddPicture(Props.Shadow, Radius * 2).Order = 1;
    }

    protected override void OnUpdate()
    {
        NoticeTap();
        if (m_CanJump && !m_IsClimbing && (jumpButton.IsPressed || Finger.Y > FingerAbove || OffsetToFinger * stepSide > 0 || IsAtBrink)) Jump();
        if (IsRolling != rollSound.IsPlaying) Roll(IsRolling);
    }

    void NoticeTap()
    {
        if (Input.WasPointerPressed) isFingerInGame = World.Pointer.WasPressedInWorld;
        pressedFor = IsTouched ? pressedFor + Time.Delta : 0;
        if (pressedFor > 0) goal = pressedFor < TapSeconds ? World.Pointer.ScreenToWorld(Input.PointerPosition).X : null;
    }

    void Jump()
    {
        Bounce(m_JumpForce + (Time.Now < jumpEnd ? JumpBoost : 0));
        Sound.Play(Sounds.Jump);
    }

    void Roll(bool isRolling)
    {
        if (isRolling) rollSound.Play();
        else rollSound.Stop();
    }

    /// <summary>Moves the ball's shadow to the ground below, where the ball would land.</summary>
    protected override void OnLateUpdate()
    {
        var ground = World.Physics2D.Raycast(Node.Position2D, -Vector2.UnitY);
        shadow.UniformScale = ground is { } hit ? Node.FindChild("Look")!.UniformScale / (1 + hit.Distance * 0.1f) : 0;
        if (ground != null) shadow.Position2D = ground.Value.Point;
    }

    protected override void OnDisable()
    {
        Roll(false);
        if (shadow) shadow.UniformScale = 0;
    }

    protected override void OnFixedUpdate()
    {
        var direction = Steering.ByButtons(leftButton, rightButton);
        if (direction != 0 || MathF.Abs(OffsetToFinger) < Near) goal = null;
        if (direction == 0) direction = Math.Clamp(OffsetToFinger, -1, 1);
        var speed = Body.Velocity.X - (ground ? ground.Velocity.X : 0);
        Node.FindChild("Look")!.LocalAngle -= speed * Time.FixedStep / Radius * Angles.ToDegrees;
        Body.GravityScale = m_IsClimbing ? 0 : 2;
        if (m_IsClimbing) Body.Velocity = new Vector2(direction, jumpButton.IsPressed ? 1 : Steering.ArrowKeys(Input).Y + Finger.Y) * m_ClimbSpeed;
        else Body.AddForce(new(direction * (m_MoveSpeed + (Time.Now < speedEnd ? SpeedBoost : 0)) - speed * Drag, 0));
        (ground, stepSide) = (null, 0); // set by the next contacts
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.Normal.Y > 0.5f) goal = null;
        if (contact.OtherNode.Tag == "Ground") m_CanJump = true;
        else if (contact.OtherNode.Tag == "daoju") creepersTouched++;
        else if (contact.OtherNode.Tag == "Water") Splash();
        else if (contact.OtherNode.Tag == "FallDetector") ComeUp(contact.OtherNode);
    }

    protected override void OnContact(Contact contact)
    {
        if (contact.Normal.Y > 0.5f) ground = contact.Other.Body as Body2D;
        else if (MathF.Abs(contact.Normal.X) > 0.5f && contact.OtherNode.Tag == "Ground") stepSide = -contact.Normal.X;
    }

    protected override void OnContactEnd(Contact contact)
    {
        if (contact.OtherNode.Tag == "daoju") creepersTouched--;
    }

    /// <summary>Throws the ball up, even if it was falling fast.</summary>
    public void Bounce(float force)
    {
        Body.Velocity = new(Body.Velocity.X, force);
        m_CanJump = false;
    }

    public void ApplySpeedBoost() => speedEnd = Time.Now + BoostSeconds;
    public void ApplyJumpBoost() => jumpEnd = Time.Now + BoostSeconds;

    /// <summary>Makes the ball smaller or larger for a while. After that, it returns to its usual size as soon as there is room.</summary>
    public void ApplySizeChange(float scaleMultiplier)
    {
        StopCoroutines();
        Resize(scaleMultiplier);
        Run(ResizeBack());

        IEnumerator<Wait> ResizeBack()
        {
            yield return Wait.Seconds(BoostSeconds);
            yield return Wait.While(() => World.Physics2D.OverlapCircle(Node.Position2D + new Vector2(0, Radius * 0.6f), Radius * 0.9f).Exists(other => other.Node.Tag == "Ground"));
            Resize(1);
        }
    }

    void Resize(float scale)
    {
        Node.Get<CircleCollider>()!.Radius = Radius * scale;
        Node.FindChild("Look")!.ScaleTo(scale, 0.2f);
    }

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

    /// <summary>Brings a sunken ball back to the surface of the water, so that the child sees why the round ends.</summary>
    void ComeUp(Node ground)
    {
        if (!IsEnabled) return;
        Stop();
        var (water, room) = (ground.Parent!.Position2D, ground.Get<BoxCollider2D>()!.Size.X / 2 - Radius);
        Node.Position2D = new(Math.Clamp(Node.Position2D.X, water.X - room, water.X + room), water.Y + 0.15f);
        Node.FindChild("Look")!.LocalAngle = 0;
        Smashed(this);
    }

    void Stop() => (IsEnabled, Body.Type, Body.Velocity) = (false, BodyType.Kinematic, default);
}
