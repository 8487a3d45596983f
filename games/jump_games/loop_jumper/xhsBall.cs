namespace Whale.Jumps.LoopJumper;

/// <summary>An object that moves around on the inside of the ring.</summary>
public abstract class xhsBall : Component
{
    /// <summary>Position on the ring in degrees, counter-clockwise from the right.</summary>
    public float Angle { get; set; }

    /// <summary>
    /// Distance from the middle of the ring, as a fraction of the ring's radius. 1 is on the ring, and -1 is on the opposite side.
    /// </summary>
    public float Reach { get; set; } = 1;

    /// <summary>Seconds per lap.</summary>
    public float LapTime { get; set; }

    /// <summary>Distance between the ring and the centre of this object.</summary>
    protected abstract float Height { get; }

    protected override void OnUpdate()
    {
        Angle = Angles.Wrap(Angle + 360 / LapTime * Time.Delta);
        UpdatePosition();
    }

    protected void UpdatePosition() => Node.Position2D = Angles.Direction(Angle) * (xhsCircle.Radius - Height) * Reach;
}
