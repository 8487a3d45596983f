namespace Whale.Runners.HillBike;

/// <summary>Shows when to hold the pedal. When the bike rears up, while letting go still helps, it calls out and shows that too.</summary>
public sealed class RearAlarm : Component
{
    /// <summary>Degrees. Slow hands need a moment before they let go.</summary>
    const float Danger = 6;

    public required phGameManager game;
    public required Button pedal;
    public required phWheelStateTracker forwardWheel;

    /// <summary>Where the child looks: its finger hides the pedal.</summary>
    public required Node release;

    bool isRearing;

    protected override void OnUpdate()
    {
        game.Guide(forwardWheel.IsInAir ? null : pedal, isTime: true);
        if (!forwardWheel.IsInAir) forwardWheel.gameStateText.Node.ShowInsteadOf(release);
        var wasRearing = isRearing;
        isRearing = pedal.IsPressed && forwardWheel.IsInAir && Node.Angle is > Danger and < 180;
        if (!isRearing || wasRearing) return;
        release.ShowInsteadOf(forwardWheel.gameStateText.Node); // It tells the contrary.
        pedal.Say("松手！", Theme.Coral);
        pedal.Shake(16, 0.6f);
        Sound.Play(Sounds.Whistle);
    }
}
