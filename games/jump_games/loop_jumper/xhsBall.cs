namespace Whale.Jumps.LoopJumper;

/// <summary>An object that moves around on the inside of the wheel: the hamster or a burr.</summary>
public abstract class xhsBall : Component
{
    /// <summary>Position on the wheel in degrees, counter-clockwise from the right.</summary>
    public float Angle { get; set; }

    /// <summary>
    /// Position between the centre of the wheel (0) and its rim (1). When the hamster jumps across the wheel, the value falls from 1 to -1,
    /// which is the rim on the opposite side.
    /// </summary>
    public float RadiusFraction { get; set; } = 1;

    /// <summary>Seconds per lap.</summary>
    public float LapTime { get; set; }

    /// <summary>Distance from the wheel to the centre of the object.</summary>
    protected abstract float CenterHeight { get; }

    protected override void OnUpdate()
    {
        var degreesPerSecond = 360 / LapTime;
        Angle = Angles.Wrap(Angle + degreesPerSecond * Time.Delta);
        UpdatePosition();
    }

    protected void UpdatePosition()
    {
        var positionOnWheel = Angles.Direction(Angle) * (xhsCircle.Radius - CenterHeight);
        Node.Position2D = positionOnWheel * RadiusFraction;
    }
}
