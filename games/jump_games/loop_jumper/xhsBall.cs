namespace Whale.Jumps.LoopJumper;

/// <summary>Runs around on the inside of the ring, with its feet on it.</summary>
public abstract class xhsBall : Component
{
    /// <summary>Of the ring, counter-clockwise.</summary>
    public float Angle { get; set; }

    /// <summary>From the middle of the ring, as a share of its radius: 1 on the ring, -1 on its other side.</summary>
    public float Reach { get; set; } = 1;

    /// <summary>Seconds for a lap.</summary>
    public float LapTime { get; set; }

    /// <summary>From the ring to its middle.</summary>
    protected abstract float Height { get; }

    protected override void OnUpdate()
    {
        Angle = Angles.Wrap(Angle + 360 / LapTime * Time.Delta);
        UpdatePosition();
    }

    protected void UpdatePosition() => Node.Position2D = Angles.Direction(Angle) * (xhsCircle.Radius - Height) * Reach;
}
