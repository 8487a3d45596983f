namespace Whale.Jumps.LoopJumper;

/// <summary>The hamster. When the child taps, it jumps through the middle of the wheel to the opposite side.</summary>
public sealed class xhsPlayer : xhsBall
{
    /// <summary>For this many seconds after a landing, the hamster still bursts burrs instead of being hurt by them.</summary>
    const float GraceSeconds = 0.1f;

    /// <summary>Seconds between a landing and the next possible jump, so that constant tapping doesn't help.</summary>
    const float RestSeconds = 0.8f;

    /// <summary>Seconds until the hamster gets smaller again.</summary>
    const float playerScaleReduceInterval = 60;

    const float playerScaleReduceStep = 0.05f;
    const float MinScale = 0.5f;

    /// <summary>Angle at the bottom of the wheel.</summary>
    const float StartAngle = -90;

    public Figure figure;

    bool isResting;

    /// <summary>Whether the hamster bursts burrs: during a jump, and for <see cref="GraceSeconds"/> after the landing.</summary>
    public bool is_jumping { get; private set; }

    /// <summary>Called when the running hamster and a burr collide.</summary>
    public Action RanIntoBurr { get; set; } = () => { };

    public Action Landed { get; set; } = () => { };

    protected override float CenterHeight => 0.85f * Node.UniformScale;

    /// <summary>Puts the hamster at the bottom of the wheel, where it waits for the start.</summary>
    public void Stand()
    {
        CancelCalls();
        this.StopTweens();
        IsEnabled = false;
        is_jumping = false;
        isResting = false;
        Angle = StartAngle;
        RadiusFraction = 1;
        Node.UniformScale = 1;
        figure.Walk(0);
        figure.GetUp();
        UpdatePosition();
        Turn();
    }

    public void Begin(float lapTime)
    {
        IsEnabled = true;
        LapTime = lapTime;
        figure.Walk(1);
        Every(playerScaleReduceInterval, Shrink);
    }

    void Shrink() => Node.UniformScale = MathF.Max(Node.UniformScale - playerScaleReduceStep, MinScale);

    protected override void OnUpdate()
    {
        // A tap, the space bar and both arrow keys let the hamster jump.
        var wasArrowPressed = Input.WasPressed(Key.Left) || Input.WasPressed(Key.Right);
        var wasJumpRequested = World.Pointer.WasTapOrSpacePressed || wasArrowPressed;
        if (wasJumpRequested && !is_jumping && !isResting) Jump();
        base.OnUpdate();
        Turn();
    }

    /// <summary>Turns the hamster's feet to the wheel. During a jump, it turns upside down.</summary>
    void Turn()
    {
        // The fraction falls from 1 to -1 during a jump, so the rotation rises from 0 to 180 degrees.
        var jumpRotation = 90 * (1 - RadiusFraction);
        Node.LocalAngle = Angle + 90 + jumpRotation;
    }

    void Jump()
    {
        is_jumping = true;
        figure.IsInAir = true;
        Sound.Play(Sounds.Jump, volume: 0.6f);
        var jumpSeconds = World.Find<xhsGameManager>()!.playerJumpSpeedInSeconds;
        this.Animate(from: 1, to: -1, jumpSeconds, fraction => RadiusFraction = fraction).Ease(Ease.Linear).Then(Land);
    }

    void Land()
    {
        // The position stays the same, because the angle and the radius both change to the opposite side.
        Angle = Angles.Wrap(Angle + 180);
        RadiusFraction = 1;
        figure.IsInAir = false;
        isResting = true;
        Landed();
        After(GraceSeconds, () => is_jumping = false); // until then, the hamster still bursts burrs
        After(RestSeconds, () => isResting = false);
    }

    protected override void OnContactStart(Contact contact)
    {
        if (!IsEnabled) return;
        if (contact.OtherNode.Get<xhsDotToCollect>() is { } dot) dot.DOCollect();
        if (contact.OtherNode.Get<xhsHazard>() is { } burr) Meet(burr);
    }

    void Meet(xhsHazard burr)
    {
        if (is_jumping) burr.BurstOpen();
        else RanIntoBurr();
    }

    public void Fall()
    {
        CancelCalls();
        this.StopTweens();
        IsEnabled = false;
        figure.Fall();
        this.ShowBurst(look: BurstLook.Puff);
    }
}
