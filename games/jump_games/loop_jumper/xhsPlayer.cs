namespace Whale.Jumps.LoopJumper;

/// <summary>The hamster. When the child taps, it jumps through the middle of the wheel to the opposite side.</summary>
public sealed class xhsPlayer : xhsBall
{
    const float playerJumpSpeedInSeconds = 0.12f;

    /// <summary>For this many seconds after a landing, the hamster still bursts burrs instead of being hurt by them.</summary>
    const float Grace = 0.1f;

    /// <summary>Seconds between a landing and the next possible jump, so that constant tapping doesn't help.</summary>
    const float JumpPause = 0.8f;

    const float playerScaleReduceInterval = 60, playerScaleReduceStep = 0.05f, MinScale = 0.5f;

    public Figure figure;

    bool isResting;

    public bool is_jumping { get; private set; }

    /// <summary>Called when the running hamster and a burr collide.</summary>
    public Action Hurt { get; set; } = () => { };

    public Action Landed { get; set; } = () => { };

    protected override float Height => 0.85f * Node.UniformScale;

    /// <summary>Puts the hamster at the bottom of the wheel, where it waits for the start.</summary>
    public void Stand()
    {
        CancelCalls();
        this.StopTweens();
        (IsEnabled, is_jumping, isResting, Angle, Reach, Node.UniformScale) = (false, false, false, -90, 1, 1);
        figure.Walk(0);
        figure.GetUp();
        Turn();
    }

    public void Begin(float lapTime)
    {
        (IsEnabled, LapTime) = (true, lapTime);
        figure.Walk(1);
        Every(playerScaleReduceInterval, Shrink);
    }

    public void Fall()
    {
        CancelCalls();
        this.StopTweens();
        IsEnabled = false;
        figure.Fall();
        this.ShowBurst(look: BurstLook.Puff);
    }

    void Shrink() => Node.UniformScale = MathF.Max(Node.UniformScale - playerScaleReduceStep, MinScale);

    protected override void OnUpdate()
    {
        var isTapped = World.Pointer.WasActionPressed || Input.WasPressed(Key.Left) || Input.WasPressed(Key.Right);
        if (isTapped && !is_jumping && !isResting) Jump();
        base.OnUpdate();
        Turn();
    }

    void Turn()
    {
        UpdatePosition();
        Node.LocalAngle = Angle + 90 + 90 * (1 - Reach);
    }

    void Jump()
    {
        is_jumping = true;
        figure.IsInAir = true;
        Sound.Play(Sounds.Jump, 0.6f);
        this.Animate(1, -1, playerJumpSpeedInSeconds, reach => Reach = reach).Ease(Ease.Linear).Then(Land);
    }

    void Land()
    {
        (Angle, Reach, figure.IsInAir, isResting) = (Angles.Wrap(Angle + 180), 1, false, true);
        Landed();
        After(Grace, () => is_jumping = false);
        After(JumpPause, () => isResting = false);
    }

    protected override void OnContactStart(Contact contact)
    {
        if (!IsEnabled) return;
        if (contact.OtherNode.Get<xhsDotToCollect>() is { } dot) dot.DOCollect();
        else if (contact.OtherNode.Get<xhsHazard>() is not { } hazard) return;
        else if (is_jumping) hazard.BurstOpen();
        else Hurt();
    }
}
