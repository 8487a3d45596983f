namespace Whale.Runners.HillBike;

/// <summary>Calls out and shakes the pedal when the bike rears up, while letting go still helps.</summary>
public sealed class RearAlarm : Component
{
    /// <summary>Degrees. Slow hands need a moment before they let go.</summary>
    const float Danger = 6;

    public required Button pedal;
    public required phWheelStateTracker forwardWheel;

    bool isRearing;

    protected override void OnUpdate()
    {
        var wasRearing = isRearing;
        isRearing = pedal.IsPressed && forwardWheel.IsInAir && Node.Angle is > Danger and < 180;
        if (!isRearing || wasRearing) return;
        pedal.Say("松手！", Theme.Coral);
        pedal.Shake(16, 0.6f);
        Sound.Play(Sounds.Whistle);
    }
}
