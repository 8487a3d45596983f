namespace Whale.TapGames.TruckCatch;

/// <summary>Open for as long as any finger lies on the play area, or the space bar is held, and long enough for some balls.</summary>
public sealed class sgdGateControl : Component
{
    const float OpenAngle = 135;

    /// <summary>Degrees a second.</summary>
    const float Speed = 2000;

    /// <summary>Seconds that it is open at least.</summary>
    const float Shortest = 0.3f;

    public Node leftGate, rightGate;

    /// <summary>Holds the balls back.</summary>
    public Collider2D bar;

    float gateRotation;
    double closing;

    protected override void OnUpdate()
    {
        if (World.Pointer.HasTapped) closing = Time.Now + Shortest;
        var isOpen = Input.IsHeld(Key.Space) || World.Pointer.Touches.Any() || Time.Now < closing;
        if (isOpen == bar.IsEnabled) Sound.Play(isOpen ? Sounds.Pop : Sounds.Knock);
        bar.IsEnabled = !isOpen;
        gateRotation = isOpen ? MathF.Min(gateRotation + Speed * Time.Delta, OpenAngle) : 0;
        (leftGate.Angle, rightGate.Angle) = (-gateRotation, gateRotation);
    }
}
