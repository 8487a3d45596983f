namespace Whale.Jumps.ColourJump;

/// <summary>Turns a ring of animals, which stay upright themselves. The speed is in degrees per second.</summary>
public sealed class Rotator : Mover
{
    protected override void OnUpdate()
    {
        Node.Angle += Speed * Time.Delta;
        foreach (var animal in Node.Children) animal.Angle = -Node.Angle;
    }
}
