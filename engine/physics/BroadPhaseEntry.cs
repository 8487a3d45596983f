namespace Whale.Engine;

/// <summary>Where a collider lies among the others, and the way that a fast one came since the last step.</summary>
struct BroadPhaseEntry(Collider collider)
{
    /// <summary>Metres in a step. What goes further was put there and didn't fly.</summary>
    const float MaxSweep = 2;

    Vector3 center = new(float.NaN); // before its first step a thing came from nowhere
    Vector3 size;
    Vector3 motion;

    public Collider Collider { get; } = collider;
    public Body? Body { get; private set; }
    public Bounds Bounds { get; private set; }

    public void Follow()
    {
        (Body, Bounds) = (Collider.Body, Collider.Bounds);
        if (!Collider.IsActive) Bounds = Bounds.Empty;
    }

    /// <summary>Counts the way of a fast thing as a part of it.</summary>
    public void Sweep()
    {
        if (!Body || !Body.IsContinuous || !Collider.IsActive)
        {
            (center, motion) = (new Vector3(float.NaN), default);
            return;
        }
        var last = center;
        (center, size) = (Bounds.Center, Bounds.Size);
        motion = (center - last).Length() * Body.SolverBody.Scale < MaxSweep ? center - last : Vector3.Zero;
        Bounds = Bounds.Union(new Bounds(Bounds.Min - motion, Bounds.Max - motion));
    }

    /// <summary>Whether the two overlap, or did on their way.</summary>
    /// <param name="normal">Points from the other one to this one.</param>
    public readonly bool Overlaps(in BroadPhaseEntry other, out Vector3 point, out Vector3 normal)
    {
        var stops = Math.Max(1, Math.Max(SweepSteps, other.SweepSteps));
        for (var i = 1; i < stops; i++)
            if (Collider.Overlaps(other.Collider, (motion - other.motion) * (i / stops - 1), out point, out normal)) return true;
        return Collider.Overlaps(other.Collider, Vector3.Zero, out point, out normal);
    }

    /// <summary>In how many stops, each half as long as itself, it covers its way.</summary>
    readonly float SweepSteps => motion == Vector3.Zero ? 0 : MathF.Min(motion.LengthSquared() * 2 / Vector3.Dot(Vector3.Abs(motion), size), 50);
}
