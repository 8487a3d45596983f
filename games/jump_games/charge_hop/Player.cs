namespace Whale.Jumps.ChargeHop;

/// <summary>The rabbit. The longer the player presses, the further it hops.</summary>
public sealed class Player : Component
{
    const float MOUSE_PRESSING_TIME_LENGTH = 3;
    const float PLAYER_MODEL_MIN_SCALE_Y = 0.2f;
    const float PLAYER_MODEL_JUMP_TOP_DISTANCE = 3;
    const float PLAYER_MODEL_JUMP_TIME_LENGTH = 0.5f;

    /// <summary>Distance that each second of pressing adds to the hop, in units.</summary>
    public const float PLAYER_MODEL_JUMP_LENGTH_SMOOTH_VALUE = 3;

    /// <summary>Longest duration of a tap, in seconds.</summary>
    const float TapLength = 0.25f;

    const float DropHeight = 4, DropSeconds = 0.45f;

    public PlatformManager platforms;
    public Button jumpButton;
    public SoundSource chargeSound;

    /// <summary>Marks the point where the hop will end. Visible from the press until the landing.</summary>
    public Model mark;

    float size;
    float pressTime;
    bool isCharging;

    /// <summary>Whether the rabbit is still crouching after a short tap. It hops when the button is tapped again.</summary>
    public bool IsTapped { get; private set; }

    /// <summary>Called when the rabbit lands on a block for the first time.</summary>
    public Action<Platform> Landed { get; set; } = _ => { };

    public Action Fallen { get; set; } = () => { };

    /// <summary>Point that the hop would reach without any correction.</summary>
    Vector3 Reach => Node.Position + platforms.Direction * pressTime * PLAYER_MODEL_JUMP_LENGTH_SMOOTH_VALUE;

    /// <summary>Point where the rabbit lands. A hop that only just misses a block still ends on the block.</summary>
    Vector3 Goal => platforms.PlatformAt(Reach)?.Nearest(Reach) ?? Reach;

    /// <summary>Whether the hop would end on the next block.</summary>
    public bool IsAimed => isCharging && platforms.PlatformAt(Reach) is { IsReached: false };

    /// <summary>Whether the rabbit stands on a block and is ready for the next press.</summary>
    public bool IsCanJump { get; private set; }

    /// <summary>Whether the rabbit is on a block, either standing or crouching for a hop.</summary>
    public bool IsOnBlock => IsCanJump || isCharging;

    protected override void OnCreate() => size = Node.UniformScale;

    protected override void OnStart()
    {
        jumpButton.OnPress(PressButton);
        jumpButton.Released.Add(() => IsTapped = isCharging && pressTime < TapLength && !Input.IsPointerDown);
    }

    /// <summary>Puts the rabbit on the first block. It doesn't react to the player until the round begins.</summary>
    public void ResetPlayer()
    {
        this.StopTweens();
        chargeSound.Stop();
        mark.Node.Hide();
        (IsEnabled, IsCanJump, isCharging, IsTapped) = (false, false, false, false);
        (Node.Position, Node.Rotation, Node.UniformScale) = (default, Angles.FromEuler(0, 135, 0), size);
    }

    /// <summary>Drops the rabbit onto the first block, and lets the player begin.</summary>
    public void Begin()
    {
        ResetPlayer();
        IsEnabled = true;
        Node.Position = new(0, DropHeight, 0);
        this.MoveToLocal3D(default, DropSeconds).Ease(Ease.In).Then(Land);
    }

    protected override void OnUpdate()
    {
        if (World.Pointer.WasPressedInWorld) StartCharging();
        if (!isCharging) return;
        pressTime = MathF.Min(pressTime + Time.Delta, MOUSE_PRESSING_TIME_LENGTH);
        chargeSound.Pitch = 1 + pressTime / 3;
        mark.Node.Position = Goal;
        mark.Mesh = IsAimed ? Props.GoodMark : Props.Mark;
        Squash(float.Lerp(PLAYER_MODEL_MIN_SCALE_Y, 1, MathF.Exp(-pressTime)));
        if (IsTapped && pressTime == MOUSE_PRESSING_TIME_LENGTH) GetUp();
        else if (!IsTapped && !Input.IsPointerDown && !jumpButton.IsPressed) Jump();
    }

    /// <summary>Ends the crouch after a short tap if no second tap follows.</summary>
    void GetUp()
    {
        (isCharging, IsTapped, IsCanJump) = (false, false, true);
        chargeSound.Stop();
        mark.Node.Hide();
        this.ScaleTo(size, 0.3f).Ease(Ease.OutBack).Then(Breathe);
    }

    void PressButton()
    {
        if (IsTapped && pressTime > TapLength) Jump();
        else StartCharging();
    }

    void StartCharging()
    {
        if (!IsCanJump && !IsTapped) return;
        (isCharging, IsCanJump, IsTapped, pressTime) = (true, false, false, 0);
        this.StopTweens();
        chargeSound.Play();
        mark.Node.Show();
    }

    void Squash(float height) => Node.LocalScale = new Vector3(2 - height, height, 2 - height) * size;

    void Jump()
    {
        isCharging = IsTapped = false;
        chargeSound.Stop();
        Sound.Play(Sounds.Jump);
        this.ScaleTo(size, 0.1f);
        var (from, offset) = (Node.Position, Goal - Node.Position);
        this.Animate(0, 1, PLAYER_MODEL_JUMP_TIME_LENGTH, fraction =>
        {
            Node.Position = from + offset * fraction + Vector3.UnitY * PLAYER_MODEL_JUMP_TOP_DISTANCE * 4 * fraction * (1 - fraction);
        }).Ease(Ease.Linear).Then(Land);
    }

    void Land()
    {
        mark.Node.Hide();
        if (platforms.PlatformAt(Node.Position) is not { } platform)
        {
            Fall();
            return;
        }
        IsCanJump = true;
        Burst.ShowAt(World.SceneRoot, Node.Position, BurstLook.Puff, Theme.White, 2);
        Sound.Play(Sounds.Land);
        Squash(0.7f);
        this.ScaleTo(size, 0.3f).Ease(Ease.OutBack).Then(Breathe);
        if (!platform.IsReached)
        {
            platform.IsReached = true;
            Landed(platform);
        }
        Node.Rotation = Angles.FromEuler(0, platforms.Direction == Vector3.UnitX ? 90 : 0, 0);
    }

    /// <summary>Lets the rabbit breathe while the child judges the distance.</summary>
    void Breathe() => this.ScaleTo(new Vector3(1.03f, 0.94f, 1.03f) * size, 0.8f).Ease(Ease.InOut).PingPong().Repeat();

    void Fall()
    {
        Sound.Play(Sounds.Lose);
        this.MoveToLocal3D(Node.Position with { Y = Platform.SeaLevel - 2 }, 0.5f).Ease(Ease.In).Then(Splash);
        Fallen();
    }

    void Splash()
    {
        Burst.ShowAt(World.SceneRoot, Node.Position with { Y = Platform.SeaLevel }, BurstLook.Drops, Theme.White, 5);
        Sound.Play(Sounds.Splash);
    }
}
