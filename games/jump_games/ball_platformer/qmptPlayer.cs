namespace Whale.Jumps.BallPlatformer;

/// <summary>
/// The ball: it rolls, jumps from the ground, and climbs where a creeper grows. It also goes to where the finger is, or has tapped, and
/// leaps over what is in its way there.
/// </summary>
public sealed class qmptPlayer : Component
{
    public const float Radius = 0.6f;

    /// <summary>Of the force of a held button, and what slows the ball down: together they end at six units a second.</summary>
    const float m_MoveSpeed = 50, SpeedBoost = 25, Drag = 50f / 6;

    const float m_JumpForce = 10, JumpBoost = 3, m_ClimbSpeed = 4;
    const float m_RollSoundThreshold = 0.5f;

    /// <summary>For which something that the ball took changes it.</summary>
    public const float BoostSeconds = 8;

    /// <summary>So steeply above the ball the finger has to be for a jump.</summary>
    const float FingerAbove = 0.6f;

    /// <summary>Who presses no longer means the place, and the ball goes all the way there. Who holds leads the ball, until the finger is lifted.</summary>
    const float TapSeconds = 0.3f;

    /// <summary>What is deeper is a gap, and what lies nearer doesn't lie beyond it.</summary>
    const float Gap = 1.2f;

    /// <summary>From there on it is where it was to go.</summary>
    const float Near = 0.1f;

    public Button leftButton, rightButton, jumpButton;

    /// <summary>What it lies on, if that moves.</summary>
    Body2D? ground;

    /// <summary>To the step that it lies against: -1 or 1, or 0 if there is none.</summary>
    float stepSide;

    /// <summary>Where the world was tapped.</summary>
    float? goal;

    float pressedFor;

    Node shadow = null!;
    SoundSource rollSound = null!;
    int creepersTouched;
    double speedEnd, jumpEnd;

    public required Action<Entity> Smashed;

    public bool m_CanJump { get; private set; }
    public bool m_IsClimbing => creepersTouched > 0;
    bool IsRolling => m_CanJump && !m_IsClimbing && MathF.Abs(Body.Velocity.X) > m_RollSoundThreshold;

    Body2D Body => Node.Get<Body2D>()!;

    /// <summary>To the finger on the world, if there is one.</summary>
    Vector2 Finger => World.Pointer.IsOverUI ? default : Steering.ToPointer(this);

    /// <summary>How far it is to the finger, or to where it has tapped.</summary>
    float OffsetToFinger => (World.Pointer.IsTouching ? World.Pointer.ToWorld(Input.Pointer).X : goal ?? Node.Position2D.X) - Node.Position2D.X;

    /// <summary>Whether it rolls to a tapped place and comes to a gap before it.</summary>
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
        shadow.Sprite(Props.Shadow, Radius * 2).Order = 1;
    }

    protected override void OnUpdate()
    {
        NoticeTap();
        if (m_CanJump && !m_IsClimbing && (jumpButton.IsPressed || Finger.Y > FingerAbove || OffsetToFinger * stepSide > 0 || IsAtBrink)) Jump();
        if (IsRolling != rollSound.IsPlaying) Roll(IsRolling);
    }

    void NoticeTap()
    {
        pressedFor = World.Pointer.IsTouching ? pressedFor + Time.Delta : 0;
        if (pressedFor > 0) goal = pressedFor < TapSeconds ? World.Pointer.ToWorld(Input.Pointer).X : null;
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

    /// <summary>The shadow lies on the ground below: there the ball will land.</summary>
    protected override void OnLateUpdate()
    {
        var ground = World.Physics2D.Raycast(Node.Position2D, -Vector2.UnitY);
        shadow.Zoom = ground is { } hit ? Node.Child("Look")!.Zoom / (1 + hit.Distance * 0.1f) : 0;
        if (ground != null) shadow.Position2D = ground.Value.Point;
    }

    protected override void OnDisable()
    {
        Roll(false);
        if (shadow) shadow.Zoom = 0;
    }

    protected override void OnFixedUpdate()
    {
        var direction = Steering.Between(leftButton, rightButton);
        if (direction != 0 || MathF.Abs(OffsetToFinger) < Near) goal = null;
        if (direction == 0) direction = Math.Clamp(OffsetToFinger, -1, 1);
        var speed = Body.Velocity.X - (ground ? ground.Velocity.X : 0);
        Node.Child("Look")!.Angle -= speed * Time.FixedStep / Radius * Angles.Degrees;
        Body.GravityScale = m_IsClimbing ? 0 : 2;
        if (m_IsClimbing) Body.Velocity = new Vector2(direction, jumpButton.IsPressed ? 1 : Steering.Arrows(Input).Y + Finger.Y) * m_ClimbSpeed;
        else Body.AddForce(new(direction * (m_MoveSpeed + (Time.Now < speedEnd ? SpeedBoost : 0)) - speed * Drag, 0));
        (ground, stepSide) = (null, 0); // what still carries or stops it says so after this step
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.Normal.Y > 0.5f) goal = null;
        if (contact.Node.Tag == "Ground") m_CanJump = true;
        else if (contact.Node.Tag == "daoju") creepersTouched++;
        else if (contact.Node.Tag == "Water") Splash();
        else if (contact.Node.Tag == "FallDetector") ComeUp(contact.Node);
    }

    protected override void OnContact(Contact contact)
    {
        if (contact.Normal.Y > 0.5f) ground = contact.Other.Body as Body2D;
        else if (MathF.Abs(contact.Normal.X) > 0.5f && contact.Node.Tag == "Ground") stepSide = -contact.Normal.X;
    }

    protected override void OnContactEnd(Contact contact)
    {
        if (contact.Node.Tag == "daoju") creepersTouched--;
    }

    /// <summary>Throws it up, however it came.</summary>
    public void Bounce(float force)
    {
        Body.Velocity = new(Body.Velocity.X, force);
        m_CanJump = false;
    }

    public void ApplySpeedBoost() => speedEnd = Time.Now + BoostSeconds;
    public void ApplyJumpBoost() => jumpEnd = Time.Now + BoostSeconds;

    /// <summary>It gets its own size back only where it has room.</summary>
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
        Node.Child("Look")!.ScaleTo(scale, 0.2f);
    }

    /// <summary>It is seen for a moment still, at what it has met.</summary>
    public void Smash()
    {
        if (!IsEnabled) return;
        Stop();
        Burst.At(Node.Parent!, Node.Position, BurstLook.Bubbles);
        Sound.Play(Sounds.Pop);
        Node.FadeTo(0, 0.2f).Then(Node.Hide);
        Smashed(this);
    }

    void Splash()
    {
        Burst.At(Node.Parent!, Node.Position, BurstLook.Drops, Theme.White, width: 4).Order = 4;
        Sound.Play(Sounds.Splash);
    }

    /// <summary>So that one sees into what it has fallen.</summary>
    void ComeUp(Node ground)
    {
        if (!IsEnabled) return;
        Stop();
        var (water, room) = (ground.Parent!.Position2D, ground.Get<BoxCollider>()!.Size.X / 2 - Radius);
        Node.Position2D = new(Math.Clamp(Node.Position2D.X, water.X - room, water.X + room), water.Y + 0.15f);
        Node.Child("Look")!.Angle = 0;
        Smashed(this);
    }

    void Stop() => (IsEnabled, Body.Type, Body.Velocity) = (false, BodyType.Kinematic, default);
}
