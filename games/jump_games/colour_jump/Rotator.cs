namespace Whale.Jumps.ColourJump;

/// <summary>Rotates a ring of animals. The animals themselves stay upright. The speed is in degrees per second.</summary>
public sealed class Rotator : Mover
{
    protected override void OnUpdate()
    {
        Node.LocalAngle += Speed * Time.Delta;
        foreach (var animal in Node.Children) animal.LocalAngle = -Node.LocalAngle;
    }
}
