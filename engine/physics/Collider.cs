namespace Whale.Engine;

/// <summary>
/// A shape that notices what it touches. It follows its node's place, turn and scale, however they change. A solid one that
/// belongs to no body stands still; where the game moves its node, it pushes along what it meets.
/// </summary>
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

    /// <summary>A trigger notices and never pushes. It touches what it overlaps; lying edge to edge is no touch.</summary>
    public bool IsTrigger { get; set; }

    /// <summary>At 1 it returns all speed. Of two things that meet, the bouncier one decides.</summary>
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

    /// <summary>What it belongs to: the nearest body upwards from its own node.</summary>
    public Body? Body
    {
        get
        {
            if (bodyVersion != World.OrderVersion) (body, bodyVersion) = (Node.GetInParents<Body>(), World.OrderVersion);
            return body;
        }
    }

    /// <summary>What it covers of the world.</summary>
    public Bounds Bounds
    {
        get
        {
            Follow();
            return bounds;
        }
    }

    /// <summary>A new one with every switching on, so that what it overlaps then is news.</summary>
    internal int Number { get; set; }

    /// <summary>Whether it can touch anything now.</summary>
    internal bool IsActive => IsRunning && (!Body || Body.IsRunning);

    private protected abstract Physics Physics { get; }

    /// <summary>From now on these two pass through each other and take no notice.</summary>
    public void Ignore(Collider other)
    {
        (ignored ??= []).Add(other);
        (other.ignored ??= []).Add(this);
    }

    /// <summary>Whether a point of the world lies in it.</summary>
    public bool Contains(Vector3 point)
    {
        Follow();
        return ContainsPoint(point);
    }

    internal bool Ignores(Collider other) => ignored != null && ignored.Contains(other);

    // ---- Questions about the shape as it was when it last followed its node ----

    /// <summary>Whether it lies over another one of the same physics.</summary>
    /// <param name="shift">Puts this one aside for the question.</param>
    /// <param name="normal">Points from the other one to this one.</param>
    internal abstract bool Overlaps(Collider other, Vector3 shift, out Vector3 point, out Vector3 normal);

    internal abstract bool ContainsPoint(Vector3 point);

    /// <summary>How far along a line of sight the shape is met, or nothing where it isn't. The pointer asks for it.</summary>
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

    /// <summary>Lays the shape out in the world and tells what it covers.</summary>
    /// <param name="isReshaped">Whether it is another shape than before, and not just elsewhere.</param>
    private protected abstract Bounds UpdateBounds(ref bool isReshaped);

    private protected abstract SolverShape MakeSolverShape(SolverBody solverBody);

    /// <summary>Brings the shape in line with the node.</summary>
    internal virtual void Follow()
    {
        if (isReshaped || transform != Node.ToWorld) (transform, bounds) = (Node.ToWorld, UpdateBounds(ref isReshaped));
        UpdateSolverShape(IsTrigger || !IsActive ? null : Body ? Body.SolverBody : ground ??= Physics.AddSolverBody(Node));
        isReshaped = false;
    }

    /// <summary>Makes it a part of something solid, or of nothing.</summary>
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
