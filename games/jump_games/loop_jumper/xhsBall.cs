namespace Whale.Jumps.LoopJumper;

/// <summary>An object that moves around on the inside of the wheel.</summary>
public abstract class xhsBall : Component
{
    /// <summary>Position on the wheel in degrees, counter-clockwise from the right.</summary>
    public float Angle { get; set; }

    /// <summary>
    /// Position between the centre of the wheel (0) and its rim (1). At -1, the object is at the rim on the opposite side.
    /// </summary>
    public float Reach { get; set; } = 1;

    /// <summary>Seconds per lap.</summary>
    public float LapTime { get; set; }

    /// <summary>Distance from the wheel to the centre of the hamster, nut or burr.</summary>
    protected abstract float Height { get; }

    protected override void OnUpdate()
    {
        Angle = Angles.Wrap(Angle + 360 / LapTime * Time.Delta);
        UpdatePosition();
    }

    protected void UpdatePosition() => Node.Position2D = Angles.Direction(Angle) * (xhsCircle.Radius - Height) * Reach;
}
