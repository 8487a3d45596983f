namespace Whale.Runners.HillBike;

/// <summary>Lets the guide hand show when to hold the pedal, and warns the child when the bike tips backwards.</summary>
public sealed class RearAlarm : Component
{
    /// <summary>
    /// The alarm starts when the bike tips backwards by this many degrees. The angle is small, because children need time to react.
    /// </summary>
    const float Danger = 6;

    public required phGameManager game;
    public required Button pedal;
    public required phWheelStateTracker forwardWheel;

    /// <summary>Shows the child how to release the pedal.</summary>
    public required Node release;

    bool isRearing;

    protected override void OnUpdate()
    {
        game.ShowGuideHand(forwardWheel.IsInAir ? null : pedal, isTimeToPress: true);
        if (!forwardWheel.IsInAir) forwardWheel.gameStateText.Node.ShowInsteadOf(release);
        var wasRearing = isRearing;
        isRearing = pedal.IsPressed && forwardWheel.IsInAir && Node.LocalAngle is > Danger and < 180;
        if (!isRearing || wasRearing) return;
        release.ShowInsteadOf(forwardWheel.gameStateText.Node); // The text there says "forward".
        pedal.ShowFloatingText("松手！", Theme.Coral);
        pedal.Shake(16, 0.6f);
        Sound.Play(Sounds.Whistle);
    }
}
