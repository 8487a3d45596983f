namespace Whale.TapGames.TruckCatch;

/// <summary>The gate of the funnel. It is open while a finger touches the play area or the space bar is held.</summary>
public sealed class sgdGateControl : Component
{
    const float OpenAngle = 135;

    /// <summary>Degrees per second.</summary>
    const float Speed = 2000;

    /// <summary>Shortest time for which the gate is open, in seconds.</summary>
    const float Shortest = 0.3f;

    public Node leftGate, rightGate;

    /// <summary>Collider that holds the balls back while the gate is closed.</summary>
    public Collider2D bar;

    float gateRotation;
    double closing;

    protected override void OnUpdate()
    {
        if (World.Pointer.WasActionPressed) closing = Time.Now + Shortest;
        var isOpen = World.Pointer.IsActionHeld || Time.Now < closing;
        if (isOpen == bar.IsEnabled) Sound.Play(isOpen ? Sounds.Pop : Sounds.Knock);
        bar.IsEnabled = !isOpen;
        gateRotation = isOpen ? MathF.Min(gateRotation + Speed * Time.Delta, OpenAngle) : 0;
        (leftGate.LocalAngle, rightGate.LocalAngle) = (-gateRotation, gateRotation);
    }
}
