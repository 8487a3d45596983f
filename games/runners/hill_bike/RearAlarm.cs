namespace Whale.Runners.HillBike;

/// <summary>Calls out when the bike rears up, while letting go still helps, and shows a hand that does so.</summary>
public sealed class RearAlarm : Component
{
    /// <summary>Degrees. Slow hands need a moment before they let go.</summary>
    const float Danger = 6;

    /// <summary>Seconds for which the hand rests on the pedal, lifts off, and is seen at all.</summary>
    const float Rest = 0.2f, Lift = 0.35f, Shown = 1.3f;

    /// <summary>From the pedal, in points of the screen, so that the hand lies beside it.</summary>
    static readonly Vector2 Lifted = new(-210, 90);

    public required phGameManager game;
    public required Button pedal;
    public required phWheelStateTracker forwardWheel;

    bool isRearing;

    protected override void OnUpdate()
    {
        if (!forwardWheel.IsInAir) forwardWheel.gameStateText.Node.Show();
        var wasRearing = isRearing;
        isRearing = pedal.IsPressed && forwardWheel.IsInAir && Node.Angle is > Danger and < 180;
        if (!isRearing || wasRearing) return;
        forwardWheel.gameStateText.Node.Hide(); // It tells the contrary.
        pedal.Say("松手！", Theme.Coral);
        pedal.Shake(16, 0.6f);
        Sound.Play(Sounds.Whistle);
        ShowRelease();
    }

    void ShowRelease()
    {
        var start = Time.Now;
        game.PointAt(pedal, isTime: () => Share() == 0, beside: () => Lifted * Share()).DestroyAfter(Shown);

        float Share() => Ease.Smooth(Math.Clamp((float)(Time.Now - start - Rest) / Lift, 0, 1));
    }
}
