namespace Whale.Runners.HillBike;

/// <summary>Warns the child when the bike rears up, and lets the guide hand show when to hold the pedal.</summary>
public sealed class WheelieAlarm : Component
{
    /// <summary>
    /// The alarm starts when the bike tips backwards by this many degrees. The angle is small, because children need time to react.
    /// </summary>
    const float AlarmAngle = 6;

    public required phGameManager game;
    public required Button pedal;

    public required phWheelStateTracker frontWheelTracker;

    /// <summary>Shows the child how to release the pedal.</summary>
    public required Node releaseDemo;

    bool isAlarmOn;

    Node ForwardText => frontWheelTracker.gameStateText.Node;

    /// <summary>
    /// Whether the bike tips backwards because the child holds the pedal. An angle above 180 degrees means that it tips forwards.
    /// </summary>
    bool IsTippingBackwards => pedal.IsHeld && frontWheelTracker.IsInAir && Node.LocalAngle is > AlarmAngle and < 180;

    protected override void OnUpdate()
    {
        if (!frontWheelTracker.IsInAir)
        {
            game.ShowGuideHand(pedal, HandGesture.Hold);
            // On the ground, a warning is over. The text and the demo would overlap, so only one of them is visible at a time.
            ForwardText.ShowInsteadOf(releaseDemo);
        }

        var wasAlarmOn = isAlarmOn;
        isAlarmOn = IsTippingBackwards;
        if (isAlarmOn && !wasAlarmOn) Warn();
    }

    void Warn()
    {
        // While the wheel is in the air, the text says "forward", which would contradict the warning.
        releaseDemo.ShowInsteadOf(ForwardText);
        pedal.ShowFloatingText("松手！", Theme.Coral);
        pedal.Shake(16, 0.6f);
        Sound.Play(Sounds.Whistle);
    }
}
