namespace Whale.Engine;

/// <summary>A solid shape or trigger that reports contacts.</summary>
public abstract class Collider : Component
{
    HashSet<Collider>? ignored;
    Body? body;
    int bodyVersion = -1;
    bool isReshaped = true;
    Matrix4x4 transform;
    Bounds bounds;
    SolverShape? solverShape;
    SolverBody? ground;

    /// <summary>
    /// Whether the collider only reports contacts and never pushes. A trigger touches a collider that overlaps it, but not one that only
    /// shares an edge with it.
    /// </summary>
    public bool IsTrigger { get; set; }

    /// <summary>Fraction of the speed that is left after a bounce. If two colliders meet, the higher value counts.</summary>
    public float Bounce
    {
        get;
        set => SetShape(ref field, value);
    }

    public float Friction
    {
        get;
        set => SetShape(ref field, value);
    } = 0.4f;

    /// <summary>The body that the collider belongs to. It is on the same node or on the nearest parent that has one.</summary>
    public Body? Body
    {
        get
        {
            if (bodyVersion != World.OrderVersion) (body, bodyVersion) = (Node.GetInParents<Body>(), World.OrderVersion);
            return body;
        }
    }

    /// <summary>Axis-aligned bounding box in world space.</summary>
    public Bounds Bounds
    {
        get
        {
            UpdateFromNode();
            return bounds;
        }
    }

    /// <summary>Changes each time the collider is enabled, so that its contacts are reported as new ones.</summary>
    internal int ActivationId { get; set; }

    /// <summary>Whether the collider takes part in collisions.</summary>
    internal bool IsActive => IsRunning && (!Body || Body.IsRunning);

    private protected abstract Physics Physics { get; }

    /// <summary>Lets these two colliders pass through each other without a contact.</summary>
    public void Ignore(Collider other)
    {
        (ignored ??= []).Add(other);
        (other.ignored ??= []).Add(this);
    }

    /// <summary>Returns whether a point in the world lies within the collider.</summary>
    public bool Contains(Vector3 point)
    {
        UpdateFromNode();
        return ContainsPoint(point);
    }

    internal bool Ignores(Collider other) => ignored != null && ignored.Contains(other);

    // ---- Queries. They use the shape as it was at the last call of UpdateFromNode. ----

    /// <summary>Returns whether the collider overlaps another one. Both must be 2D, or both 3D.</summary>
    /// <param name="shift">Offset by which this collider is moved for the check.</param>
    /// <param name="normal">Points from the other collider to this one.</param>
    internal abstract bool Overlaps(Collider other, Vector3 shift, out Vector3 point, out Vector3 normal);

    internal abstract bool ContainsPoint(Vector3 point);

    /// <summary>
    /// Returns the distance at which a ray meets the collider, or null if it doesn't. Used to find what is under the pointer.
    /// </summary>
    internal abstract float? DistanceAlong(Ray ray);

    // ---- Following the node ----

    protected internal override void OnEnable()
    {
        isReshaped = true;
        Physics.Add(this);
    }

    protected internal override void OnDisable()
    {
        Physics.Remove(this);
        UpdateSolverShape(null);
    }

    private protected void SetShape<T>(ref T field, T value) => (field, isReshaped) = (value, true);

    /// <summary>Updates the shape's position and returns the bounds.</summary>
    /// <param name="isReshaped">Whether the shape has changed, and not only moved.</param>
    private protected abstract Bounds UpdateBounds(ref bool isReshaped);

    private protected abstract SolverShape MakeSolverShape(SolverBody solverBody);

    internal virtual void UpdateFromNode()
    {
        if (isReshaped || transform != Node.LocalToWorld) (transform, bounds) = (Node.LocalToWorld, UpdateBounds(ref isReshaped));
        UpdateSolverShape(IsTrigger || !IsActive ? null : Body ? Body.SolverBody : ground ??= Physics.AddSolverBody(Node));
        isReshaped = false;
    }

    /// <summary>Attaches the collider to a body in the solver, or removes it from the solver if there is no body.</summary>
    void UpdateSolverShape(SolverBody? solverBody)
    {
        if (solverShape != null && (isReshaped || !solverShape.Fits(solverBody)))
        {
            solverShape.Remove();
            solverShape = null;
        }
        if (solverBody != null) solverShape ??= MakeSolverShape(solverBody);
        if (ground != null && ground != solverBody)
        {
            Physics.Remove(ground);
            ground = null;
        }
    }
}
