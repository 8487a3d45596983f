namespace Whale.Engine;

/// <summary>A collider and its bounds. The bounds of a fast collider also cover its path since the last step.</summary>
struct BroadPhaseEntry(Collider collider)
{
    /// <summary>A collider that moves more than this many metres in one step counts as teleported.</summary>
    const float MaxStepDistance = 2;

    /// <summary>At most this many positions on a collider's path are checked.</summary>
    const float MaxCheckedPositions = 50;

    /// <summary>Centre of the collider in the last step, or NaN if it is unknown.</summary>
    Vector3 center = new(float.NaN);

    /// <summary>Size of the collider, without its path since the last step. <see cref="Bounds"/> also contains the path.</summary>
    Vector3 size;

    /// <summary>Offset by which the collider has moved since the last step. It is 0 for a collider that isn't continuous.</summary>
    Vector3 motion;

    public Collider Collider { get; } = collider;
    public Body? Body { get; private set; }
    public Bounds Bounds { get; private set; }

    public void Update()
    {
        Body = Collider.Body;
        Bounds = Collider.Bounds;
        if (!Collider.IsActive) Bounds = Bounds.Empty;
    }

    /// <summary>Extends the bounds by the collider's path since the last step, if the collider is continuous.</summary>
    public void AddPathSinceLastStep()
    {
        if (!Body || !Body.IsContinuous || !Collider.IsActive)
        {
            center = new Vector3(float.NaN);
            motion = Vector3.Zero;
            return;
        }

        var previousCenter = center;
        center = Bounds.Center;
        size = Bounds.Size;
        motion = center - previousCenter;

        // This is also false if the previous centre is unknown, because any comparison with NaN is false.
        var hasPath = motion.Length() * Body.SolverBody.MetresPerUnit < MaxStepDistance;
        if (!hasPath) motion = Vector3.Zero;
        var previousBounds = new Bounds(Bounds.Min - motion, Bounds.Max - motion);
        Bounds = Bounds.Union(previousBounds);
    }

    /// <summary>Returns whether the two colliders overlapped at any time since the last step.</summary>
    /// <param name="normal">Points away from <paramref name="other"/>.</param>
    public readonly bool Overlaps(in BroadPhaseEntry other, out Vector3 point, out Vector3 normal)
    {
        var relativeMotion = motion - other.motion;
        var positionCount = MathF.Max(1, MathF.Max(CheckedPositions, other.CheckedPositions));
        for (var i = 1; i < positionCount; i++)
        {
            // Moves the collider back along its path: first almost to its start, then closer and closer to its end.
            var pathFraction = i / positionCount; // Not a whole number, because the count is a float.
            var shiftBack = -relativeMotion * (1 - pathFraction);
            if (Collider.Overlaps(other.Collider, shiftBack, out point, out normal)) return true;
        }
        return Collider.Overlaps(other.Collider, ownShift: Vector3.Zero, out point, out normal);
    }

    /// <summary>Number of positions to check along the collider's path: two per collider length. It can be a fraction.</summary>
    readonly float CheckedPositions
    {
        get
        {
            if (motion == Vector3.Zero) return 0;
            // The number is 2 * path length / collider length. The collider's length along the path is the dot product of its size and the
            // path's direction. Here, both lengths are multiplied by the path length, which saves a square root.
            var squaredPathLength = motion.LengthSquared();
            var colliderLengthTimesPathLength = Vector3.Dot(Vector3.Abs(motion), size);
            var positionCount = squaredPathLength * 2 / colliderLengthTimesPathLength;
            return MathF.Min(positionCount, MaxCheckedPositions);
        }
    }
}
