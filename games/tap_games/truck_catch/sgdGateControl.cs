namespace Whale.TapGames.TruckCatch;

/// <summary>The gate of the funnel. It is open while a finger touches the play area or the space bar is held.</summary>
public sealed class sgdGateControl : Component
{
    /// <summary>Angle by which each wing of the open gate is turned, in degrees.</summary>
    const float OpenAngle = 135;

    /// <summary>Degrees per second.</summary>
    const float Speed = 2000;

    /// <summary>Shortest time for which the gate is open, in seconds.</summary>
    const float MinOpenSeconds = 0.3f;

    public Node leftGate, rightGate;

    /// <summary>Collider that holds the balls back while the gate is closed.</summary>
    public Collider2D bar;

    /// <summary>Angle by which each wing of the gate is turned now, in degrees.</summary>
    float gateRotation;

    /// <summary>Time at which the gate may close after the last press.</summary>
    double earliestClosingTime;

    protected override void OnUpdate()
    {
        if (World.Pointer.WasTapOrSpacePressed) earliestClosingTime = Time.Now + MinOpenSeconds;
        var isOpen = World.Pointer.IsTapOrSpaceHeld || Time.Now < earliestClosingTime;
        var wasOpen = !bar.IsEnabled;
        if (isOpen != wasOpen) Sound.Play(isOpen ? Sounds.Pop : Sounds.Knock);
        bar.IsEnabled = !isOpen;

        // The gate turns while it opens, but closes at once.
        gateRotation = isOpen ? MathF.Min(gateRotation + Speed * Time.Delta, OpenAngle) : 0;
        leftGate.LocalAngle = -gateRotation;
        rightGate.LocalAngle = gateRotation;
    }
}
