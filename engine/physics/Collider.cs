namespace Whale.Engine;

/// <summary>A solid shape or trigger that reports contacts.</summary>
public abstract class Collider : Component, IOutlined
{
    static readonly Color SolidColor = Color.Hex("#FF00C8");

    HashSet<Collider>? ignoredColliders;

    Body? body;

    /// <summary>
    /// Value of <see cref="World.TreeVersion"/> when <see cref="body"/> was searched for. It differs after a change to the tree of nodes.
    /// The body is then searched for again.
    /// </summary>
    int bodyVersion = -1;

    /// <summary>Value of <see cref="Node.LocalToWorld"/> for which <see cref="bounds"/> was calculated.</summary>
    Matrix4x4 localToWorld;

    Bounds bounds;

    /// <summary>The collider's shape in the solver. Null if the collider isn't solid.</summary>
    SolverShape? solverShape;

    /// <summary>The solver needs a body for each solid shape. This one is for a collider that belongs to no <see cref="Body"/>.</summary>
    SolverBody? ownSolverBody;

    /// <summary>
    /// Whether the collider only reports contacts and never pushes. A trigger touches a collider that overlaps it, but not one that only
    /// shares an edge with it.
    /// </summary>
    public bool IsTrigger { get; set; }

    /// <summary>Fraction of the speed that is left after a bounce. If two colliders meet, the higher value counts.</summary>
    public float Bounce
    {
        get;
        set => SetShapeProperty(ref field, value);
    }

    public float Friction
    {
        get;
        set => SetShapeProperty(ref field, value);
    } = 0.4f;

    /// <summary>The body that the collider belongs to. It is on the same node or on the nearest parent that has one.</summary>
    public Body? Body
    {
        get
        {
            if (bodyVersion != World.TreeVersion)
            {
                body = Node.GetInParents<Body>();
                bodyVersion = World.TreeVersion;
            }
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

    /// <summary>
    /// Identifies the collider in the <see cref="ContactTracker"/>. It changes each time the collider is enabled, so that its contacts are
    /// reported as new ones.
    /// </summary>
    internal int ContactId { get; set; }

    /// <summary>Whether the collider takes part in collisions.</summary>
    internal bool IsActive => IsRunning && (!Body || Body.IsRunning);

    /// <summary>
    /// Whether the shape has changed, and not only moved. <see cref="UpdateFromNode"/> then creates it again, and sets this to false.
    /// </summary>
    private protected bool IsReshaped { get; set; } = true;

    private protected abstract Physics Physics { get; }

    /// <summary>Lets these two colliders pass through each other without a contact.</summary>
    public void Ignore(Collider other)
    {
        ignoredColliders ??= [];
        ignoredColliders.Add(other);
        other.ignoredColliders ??= [];
        other.ignoredColliders.Add(this);
    }

    internal bool Ignores(Collider other) => ignoredColliders != null && ignoredColliders.Contains(other);

    /// <summary>Returns whether a point in the world lies within the collider, where its node is now.</summary>
    public bool Contains(Vector3 point)
    {
        UpdateFromNode();
        return IsInShape(point);
    }

    /// <summary>
    /// Returns the distance at which a ray meets the collider, or null if it doesn't. Used to find what is under the pointer.
    /// </summary>
    internal float? DistanceAlong(Ray ray)
    {
        UpdateFromNode();
        return FindDistance(ray);
    }

    // ---- Queries. They use the shape as it was at the last call of UpdateFromNode. ----

    /// <summary>Returns whether the collider overlaps another one. Both must be 2D, or both 3D.</summary>
    /// <param name="ownShift">Offset by which this collider is moved for the check.</param>
    internal abstract bool Overlaps(Collider other, Vector3 ownShift, out Vector3 point, out Vector3 normalFromOther);

    internal abstract bool IsInShape(Vector3 point);

    private protected abstract float? FindDistance(Ray pointerRay);

    // ---- The outline for authors ----

    Color IOutlined.OutlineColor => IsTrigger ? IOutlined.TriggerColor : SolidColor;

    IEnumerable<Vector3[]> IOutlined.Outlines
    {
        get
        {
            if (!IsActive) return [];
            UpdateFromNode();
            return CreateOutlines();
        }
    }

    /// <summary>Returns the <see cref="IOutlined.Outlines"/> of the shape as it was at the last call of UpdateFromNode.</summary>
    private protected abstract IEnumerable<Vector3[]> CreateOutlines();

    // ---- Following the node ----

    protected internal override void OnEnable()
    {
        IsReshaped = true;
        Physics.Add(this);
    }

    protected internal override void OnDisable()
    {
        Physics.Remove(this);
        UpdateSolverShape(null);
    }

    /// <summary>Sets a property that the solver's shape depends on, and marks the shape as changed.</summary>
    private protected void SetShapeProperty<T>(ref T field, T value)
    {
        field = value;
        IsReshaped = true;
    }

    /// <summary>Updates the bounds and the solver's shape after the node or the collider has changed.</summary>
    internal virtual void UpdateFromNode()
    {
        if (IsReshaped || localToWorld != Node.LocalToWorld)
        {
            localToWorld = Node.LocalToWorld;
            UpdateShape(out bounds);
        }
        UpdateSolverShape(GetOrAddSolverBody());
        IsReshaped = false;
    }

    /// <summary>Updates the position of the shape, and the shape itself if <see cref="IsReshaped"/> is true.</summary>
    private protected abstract void UpdateShape(out Bounds bounds);

    /// <summary>Returns the solver's body for the collider, or null if the collider isn't solid.</summary>
    SolverBody? GetOrAddSolverBody()
    {
        if (IsTrigger || !IsActive) return null;
        if (Body) return Body.SolverBody;
        ownSolverBody ??= Physics.AddSolverBody(Node);
        return ownSolverBody;
    }

    /// <summary>Attaches the collider to a body in the solver, or removes it from the solver if there is no body.</summary>
    void UpdateSolverShape(SolverBody? solverBody)
    {
        var isOutdated = solverShape != null && (IsReshaped || !solverShape.IsUsableFor(solverBody));
        if (isOutdated)
        {
            solverShape!.Remove();
            solverShape = null;
        }
        if (solverBody != null) solverShape ??= MakeSolverShape(solverBody);

        // The collider's own body is no longer needed if the collider has got a Body or isn't solid any more.
        if (ownSolverBody != null && ownSolverBody != solverBody)
        {
            Physics.Remove(ownSolverBody);
            ownSolverBody = null;
        }
    }

    private protected abstract SolverShape MakeSolverShape(SolverBody solverBody);
}
