namespace Whale.Engine;

/// <summary>A collider and its bounds. The bounds of a fast collider also cover its path since the last step.</summary>
struct BroadPhaseEntry(Collider collider)
{
    /// <summary>A collider that moves more than this many metres in one step counts as teleported.</summary>
    const float MaxSweep = 2;

    /// <summary>Centre of the collider in the last step, or NaN if it is unknown.</summary>
    Vector3 center = new(float.NaN);

    Vector3 size;
    Vector3 motion;

    public Collider Collider { get; } = collider;
    public Body? Body { get; private set; }
    public Bounds Bounds { get; private set; }

    public void Update()
    {
        (Body, Bounds) = (Collider.Body, Collider.Bounds);
        if (!Collider.IsActive) Bounds = Bounds.Empty;
    }

    /// <summary>Extends the bounds by the collider's path since the last step.</summary>
    public void Sweep()
    {
        if (!Body || !Body.IsContinuous || !Collider.IsActive)
        {
            (center, motion) = (new Vector3(float.NaN), default);
            return;
        }
        var last = center;
        (center, size) = (Bounds.Center, Bounds.Size);
        motion = (center - last).Length() * Body.SolverBody.MetresPerUnit < MaxSweep ? center - last : Vector3.Zero;
        Bounds = Bounds.Union(new Bounds(Bounds.Min - motion, Bounds.Max - motion));
    }

    /// <summary>Returns whether the two colliders overlapped at any time since the last step.</summary>
    /// <param name="normal">Points away from <paramref name="other"/>.</param>
    public readonly bool Overlaps(in BroadPhaseEntry other, out Vector3 point, out Vector3 normal)
    {
        var stops = Math.Max(1, Math.Max(SweepSteps, other.SweepSteps));
        for (var i = 1; i < stops; i++)
            if (Collider.Overlaps(other.Collider, (motion - other.motion) * (i / stops - 1), out point, out normal)) return true;
        return Collider.Overlaps(other.Collider, Vector3.Zero, out point, out normal);
    }

    /// <summary>Number of positions to check along the collider's path: two per collider length, at most 50.</summary>
    readonly float SweepSteps => motion == Vector3.Zero ? 0 : MathF.Min(motion.LengthSquared() * 2 / Vector3.Dot(Vector3.Abs(motion), size), 50);
}
