using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;

namespace Whale.Engine;

sealed class SolverBody3D : SolverBody
{
    readonly Dictionary<ulong, Collider3D> colliders;

    /// <param name="colliders">All colliders that have a shape in the solver, by the ID of the shape.</param>
    public SolverBody3D(Node node, Body? body, Jitter2.World solver, Dictionary<ulong, Collider3D> colliders) : base(node, body)
    {
        this.colliders = colliders;
        Body = solver.CreateRigidBody();
        Body.MotionType = body ? MotionType.Kinematic : MotionType.Static;
        SolverPose = NodePose;
    }

    public RigidBody Body { get; }

    public void Add(RigidBodyShape shape, Collider3D collider)
    {
        colliders[shape.ShapeId] = collider;
        Body.AddShape(shape);
        (Body.Restitution, Body.Friction) = (collider.Bounce, collider.Friction);
        IsReshaped = true;
    }

    public void Remove(RigidBodyShape shape)
    {
        colliders.Remove(shape.ShapeId);
        if (Body.IsValid) Body.RemoveShape(shape);
        IsReshaped = true;
    }

    /// <summary>Converts a pose from world space to the body's local space.</summary>
    public Pose ToLocal(Pose pose)
    {
        var back = Quaternion.Conjugate(NodePose.Rotation);
        return new Pose(Vector3.Transform(pose.Position - NodePose.Position, back), back * pose.Rotation);
    }

    public override bool IsEnabled
    {
        set
        {
            if (!value) Body.MotionType = MotionType.Static;
            IsReshaped = true;
        }
    }

    protected override bool IsAwake => Body.IsActive;

    protected override Pose SolverPose
    {
        get => new(Body.Position, Body.Orientation);
        set
        {
            (Body.Position, Body.Orientation) = (value.Position, value.Rotation);
            Body.SetActivationState(true);
        }
    }

    protected override (Vector3 Direction, Vector3 Turn) Velocity
    {
        get => (Body.Velocity, Body.AngularVelocity);
        set
        {
            if (value != default && Body.MotionType == MotionType.Static) Body.MotionType = MotionType.Kinematic;
            if (Body.MotionType != MotionType.Static) (Body.Velocity, Body.AngularVelocity) = (value.Direction, value.Turn);
        }
    }

    protected override void ApplyForce(Vector3 force, Vector3 torque)
    {
        Body.AddForce(force, wakeup: !IsAwake);
        Body.Torque += torque;
    }

    protected override void Configure(Body body)
    {
        Body.MotionType = body.Type == BodyType.Dynamic ? MotionType.Dynamic : MotionType.Kinematic;
        Body.AllowedMotion = body.CanRotate ? MotionAxes.All : MotionAxes.Linear;
        Body.EnableCcd = body.IsContinuous;
        Body.SetMassInertia(body.Mass);
        var step = Node.World.Time.FixedStep;
        Body.Damping = (1 - 1 / (1 + body.Damping * step), 1 - 1 / (1 + body.AngularDamping * step));
    }
}
