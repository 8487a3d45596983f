namespace Whale.Engine;

/// <summary>A collider and its bounds. The bounds of a fast collider also cover its path since the last step.</summary>
struct BroadPhaseEntry(Collider collider)
{
    /// <summary>Distance in metres. A collider that moves further in one step is teleported, and touches nothing on its way.</summary>
    const float MaxSweep = 2;

    Vector3 center = new(float.NaN); // NaN while there is no last position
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

    /// <summary>Extends the bounds by the collider's path since the last step, if its body uses continuous collision detection.</summary>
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

    /// <summary>Returns whether the two colliders overlap now, or did so at some point of their paths since the last step.</summary>
    /// <param name="normal">Points from the other collider to this one.</param>
    public readonly bool Overlaps(in BroadPhaseEntry other, out Vector3 point, out Vector3 normal)
    {
        var stops = Math.Max(1, Math.Max(SweepSteps, other.SweepSteps));
        for (var i = 1; i < stops; i++)
            if (Collider.Overlaps(other.Collider, (motion - other.motion) * (i / stops - 1), out point, out normal)) return true;
        return Collider.Overlaps(other.Collider, Vector3.Zero, out point, out normal);
    }

    /// <summary>
    /// Number of positions to check along the collider's path: one for each half of the collider's length, but at most 50.
    /// </summary>
    readonly float SweepSteps => motion == Vector3.Zero ? 0 : MathF.Min(motion.LengthSquared() * 2 / Vector3.Dot(Vector3.Abs(motion), size), 50);
}
