namespace Whale.Jumps.ChargeHop;

/// <summary>
/// The rabbit. The longer it crouches, the further it hops. There are two ways to play: the child holds the button and releases it, or taps
/// it twice, once to crouch and once to hop.
/// </summary>
public sealed class Player : Component
{
    /// <summary>Smallest height of the crouching rabbit, as a fraction of its usual height.</summary>
    const float PLAYER_MODEL_MIN_SCALE_Y = 0.2f;

    /// <summary>Longest duration of a tap.</summary>
    const float MaxTapSeconds = 0.25f;

    /// <summary>
    /// While a finger holds the rabbit down, others of the same hand may follow within this many seconds. By default, the child has to press
    /// at least as long for a hop to the next block.
    /// </summary>
    const float SecondsOfSameHand = 0.5f;

    /// <summary>At the start of a round, the rabbit falls from this height.</summary>
    const float DropHeight = 4;

    const float DropSeconds = 0.45f;

    /// <summary>
    /// Distance that each second of charging adds to the hop, in units. It smooths nothing. Above 6, the right press for a short hop is so
    /// short that it counts as a tap.
    /// </summary>
    public float PLAYER_MODEL_JUMP_LENGTH_SMOOTH_VALUE = 3;

    /// <summary>After charging for this many seconds, the hop gets no longer.</summary>
    public float MOUSE_PRESSING_TIME_LENGTH = 3;

    /// <summary>Duration of a hop, in seconds.</summary>
    public float PLAYER_MODEL_JUMP_TIME_LENGTH = 0.5f;

    /// <summary>Height of a hop.</summary>
    public float PLAYER_MODEL_JUMP_TOP_DISTANCE = 3;

    public PlatformManager platforms;
    public Button jumpButton;
    public SoundSource chargeSound;

    /// <summary>Marks the point where the hop will end. Visible from the press until the landing.</summary>
    public Model landingMark;

    /// <summary>Usual scale of the rabbit.</summary>
    float size;

    /// <summary>Seconds since the rabbit began to crouch, with or without a finger on the button.</summary>
    float crouchSeconds;

    Pose pose;

    /// <summary>
    /// Whether the pointer is a finger that came down beside the button while another one held the button. Such a finger doesn't delay the
    /// hop.
    /// </summary>
    bool isPointerOfOtherHand;

    enum Pose
    {
        /// <summary>The rabbit hops or falls, or the round hasn't begun.</summary>
        InAir,
        Standing,

        /// <summary>The rabbit crouches until the finger is lifted, and then hops.</summary>
        CrouchingWhileHeld,

        /// <summary>The rabbit crouches after a short tap, and hops at the next one.</summary>
        CrouchingAfterTap,
    }

    /// <summary>Called when the rabbit lands on a block for the first time.</summary>
    public Action<Platform> Landed { get; set; } = _ => { };

    public Action Fallen { get; set; } = () => { };

    /// <summary>Whether the rabbit stands on a block and is ready for the next press.</summary>
    public bool IsStanding => pose == Pose.Standing;

    /// <summary>Whether the rabbit is on a block, either standing or crouching for a hop.</summary>
    public bool IsOnBlock => pose != Pose.InAir;

    /// <summary>Whether the rabbit is still crouching after a short tap. It hops when the button is tapped again.</summary>
    public bool IsTapped => pose == Pose.CrouchingAfterTap;

    bool IsCrouching => pose is Pose.CrouchingWhileHeld or Pose.CrouchingAfterTap;

    /// <summary>Whether a finger holds the rabbit down. The finger may have slipped off the button.</summary>
    bool IsFingerDown => Input.IsPointerHeld && !isPointerOfOtherHand;

    /// <summary>Whether a press that comes now belongs to the hand that holds the rabbit down. It doesn't change the hop.</summary>
    bool IsPressOfSameHand => pose == Pose.CrouchingWhileHeld && crouchSeconds < SecondsOfSameHand;

    /// <summary>
    /// Seconds of the crouch that have made the hop longer: all of them except the <see cref="Platform.ChargePause"/> of the next block.
    /// </summary>
    float ChargeSeconds
    {
        get
        {
            var nextPlatform = platforms.NewestPlatform;
            var distance = Vector3.Dot(nextPlatform.Position - Node.Position, platforms.Direction);
            var secondsUntilPause = distance / PLAYER_MODEL_JUMP_LENGTH_SMOOTH_VALUE;
            var pausedSeconds = Math.Clamp(crouchSeconds - secondsUntilPause, 0, nextPlatform.ChargePause);
            return MathF.Min(crouchSeconds - pausedSeconds, MOUSE_PRESSING_TIME_LENGTH);
        }
    }

    /// <summary>Whether the hop would end on the next block.</summary>
    public bool IsAimed => IsCrouching && platforms.PlatformAt(AimedPosition) is { IsReached: false };

    /// <summary>Point that the hop would reach without any correction.</summary>
    Vector3 AimedPosition
    {
        get
        {
            var hopLength = ChargeSeconds * PLAYER_MODEL_JUMP_LENGTH_SMOOTH_VALUE;
            return Node.Position + platforms.Direction * hopLength;
        }
    }

    /// <summary>Point where the rabbit lands. A hop that only just misses a block still ends on the block.</summary>
    Vector3 LandingPosition => platforms.PlatformAt(AimedPosition)?.Nearest(AimedPosition) ?? AimedPosition;

    protected override void OnCreate() => size = Node.UniformScale;

    protected override void OnStart()
    {
        jumpButton.OnPress(PressButton);
        jumpButton.Released.Add(ReleaseButton);
    }

    // ---- The start of a round ----

    /// <summary>Puts the rabbit on the first block. It doesn't react to the player until the round begins.</summary>
    public void ResetPlayer()
    {
        this.StopTweens();
        chargeSound.Stop();
        landingMark.Node.Hide();
        IsEnabled = false;
        pose = Pose.InAir;
        Node.Position = default;
        Node.Rotation = Angles.FromEuler(0, 135, 0); // looks to the right, as seen by the camera
        Node.UniformScale = size;
    }

    /// <summary>Drops the rabbit onto the first block, and lets the player begin.</summary>
    public void Begin()
    {
        IsEnabled = true;
        Node.Position = new(0, DropHeight, 0);
        this.MoveToLocal3D(default, DropSeconds).Ease(Ease.In).Then(Land);
    }

    // ---- Crouching ----

    protected override void OnUpdate()
    {
        if (Input.WasPointerPressed) HandlePointerPress();
        if (!IsCrouching) return;
        if (Input.IsInterrupted)
        {
            GetUp();
            return;
        }
        crouchSeconds += Time.Delta;
        var chargeSeconds = ChargeSeconds;
        chargeSound.Pitch = 1 + chargeSeconds / MOUSE_PRESSING_TIME_LENGTH;
        landingMark.Node.Position = LandingPosition;
        landingMark.Mesh = IsAimed ? Props.HitMark : Props.MissMark;
        // Crouches fast at first, and then more and more slowly.
        Squash(float.Lerp(PLAYER_MODEL_MIN_SCALE_Y, 1, MathF.Exp(-chargeSeconds)));

        var isHeld = IsFingerDown || jumpButton.IsHeld;
        // After a short tap on the button, the rabbit keeps crouching until the next tap.
        var isReleased = !isHeld && !IsTapped;
        var hasWaitedTooLong = IsTapped && chargeSeconds == MOUSE_PRESSING_TIME_LENGTH;
        if (isReleased) Jump();
        else if (hasWaitedTooLong) GetUp();
    }

    void HandlePointerPress()
    {
        var isBesideButton = World.Pointer.WasPressedInWorld;
        isPointerOfOtherHand = isBesideButton && jumpButton.IsHeld;
        // Beside the button, the child can only hold and not tap twice. So each press there begins a new crouch, even if a resting hand has
        // already begun one.
        if (isBesideButton && !isPointerOfOtherHand && !IsPressOfSameHand) StartCharging();
    }

    void PressButton()
    {
        if (IsPressOfSameHand) return;
        // The second tap makes the rabbit hop, even if a hand rests on the button. If the tap follows the first one too quickly, it only
        // starts the crouch again.
        var isTooQuick = crouchSeconds <= MaxTapSeconds;
        if (IsCrouching && !isTooQuick) Jump();
        else StartCharging();
    }

    /// <summary>Notes whether the press was only a tap. After a longer press, <see cref="OnUpdate"/> makes the rabbit hop.</summary>
    void ReleaseButton()
    {
        if (!IsCrouching) return;
        // If the finger is still down, it has only slipped off the button.
        var wasTap = crouchSeconds < MaxTapSeconds && !IsFingerDown;
        pose = wasTap ? Pose.CrouchingAfterTap : Pose.CrouchingWhileHeld;
    }

    void StartCharging()
    {
        if (!IsOnBlock) return;
        pose = Pose.CrouchingWhileHeld;
        crouchSeconds = 0;
        this.StopTweens();
        chargeSound.Play();
        landingMark.Node.Show();
    }

    /// <summary>Makes the rabbit lower and wider, or taller and narrower.</summary>
    /// <param name="height">Height as a fraction of the usual height.</param>
    void Squash(float height)
    {
        var width = 2 - height;
        Node.LocalScale = new Vector3(width, height, width) * size;
    }

    /// <summary>Ends the crouch without a hop, after a single short tap or an interrupted press.</summary>
    void GetUp()
    {
        pose = Pose.Standing;
        chargeSound.Stop();
        landingMark.Node.Hide();
        StretchAndBreathe();
    }

    /// <summary>Returns the rabbit to its usual height. Then it breathes while the child judges the distance.</summary>
    void StretchAndBreathe() => this.ScaleTo(size, 0.3f).Ease(Ease.OutBack).Then(Breathe);

    void Breathe() => this.ScaleTo(new Vector3(1.03f, 0.94f, 1.03f) * size, 0.8f).Ease(Ease.InOut).PingPong().Repeat();

    // ---- Hopping ----

    void Jump()
    {
        pose = Pose.InAir;
        chargeSound.Stop();
        Sound.Play(Sounds.Jump);
        this.ScaleTo(size, 0.1f);

        var start = Node.Position;
        var offset = LandingPosition - start;
        this.Animate(from: 0, to: 1, PLAYER_MODEL_JUMP_TIME_LENGTH, MoveAlongHop).Ease(Ease.Linear).Then(Land);

        void MoveAlongHop(float progress)
        {
            // A parabola that reaches its full height in the middle of the hop.
            var height = PLAYER_MODEL_JUMP_TOP_DISTANCE * 4 * progress * (1 - progress);
            Node.Position = start + offset * progress + Vector3.UnitY * height;
        }
    }

    void Land()
    {
        landingMark.Node.Hide();
        if (platforms.PlatformAt(Node.Position) is not { } platform)
        {
            Fall();
            return;
        }

        pose = Pose.Standing;
        Burst.ShowAt(World.SceneRoot, Node.Position, BurstLook.Puff, Theme.White, width: 2);
        Sound.Play(Sounds.Land);
        Squash(0.7f);
        StretchAndBreathe();
        if (!platform.IsReached)
        {
            platform.IsReached = true;
            Landed(platform);
        }
        // Faces the next block, which may have been added only now. Without a rotation, the rabbit looks along the z axis.
        var yaw = platforms.Direction == Vector3.UnitX ? 90 : 0;
        Node.Rotation = Angles.FromEuler(0, yaw, 0);
    }

    void Fall()
    {
        Sound.Play(Sounds.Lose);
        var seabed = Node.Position with { Y = Platform.SeaLevel - 2 };
        this.MoveToLocal3D(seabed, 0.5f).Ease(Ease.In).Then(Splash);
        Fallen();
    }

    void Splash()
    {
        var surface = Node.Position with { Y = Platform.SeaLevel };
        Burst.ShowAt(World.SceneRoot, surface, BurstLook.Drops, Theme.White, width: 5);
        Sound.Play(Sounds.Splash);
    }
}
