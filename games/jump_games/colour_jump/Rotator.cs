namespace Whale.Jumps.ColourJump;

/// <summary>Turns its animals around, by so many degrees a second.</summary>
public sealed class Rotator : Mover
{
    protected override void OnUpdate()
    {
        Node.Angle += Speed * Time.Delta;
        foreach (var animal in Node.Children) animal.Angle = -Node.Angle;
    }
}
