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

    public override bool IsEnabled
    {
        set
        {
            // The next step configures the body again, which gives an enabled one its motion type back.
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
            Body.Position = value.Position;
            Body.Orientation = value.Rotation;
            Body.SetActivationState(true);
        }
    }

    protected override (Vector3 Linear, Vector3 Angular) Velocity
    {
        get => (Body.Velocity, Body.AngularVelocity);
        set
        {
            // The solver doesn't accept a velocity for a static body.
            if (value != default && Body.MotionType == MotionType.Static) Body.MotionType = MotionType.Kinematic;
            if (Body.MotionType == MotionType.Static) return;
            Body.Velocity = value.Linear;
            Body.AngularVelocity = value.Angular;
        }
    }

    public void Add(RigidBodyShape shape, Collider3D collider)
    {
        colliders[shape.ShapeId] = collider;
        Body.AddShape(shape);
        // The solver has one bounce and one friction for the whole body, so those of the last collider count.
        Body.Restitution = collider.Bounce;
        Body.Friction = collider.Friction;
        IsReshaped = true;
    }

    public void Remove(RigidBodyShape shape)
    {
        colliders.Remove(shape.ShapeId);
        // If the body has left the solver, its shapes have left with it.
        if (Body.IsValid) Body.RemoveShape(shape);
        IsReshaped = true;
    }

    /// <summary>Converts a pose from world space to the body's local space.</summary>
    public Pose ToLocal(Pose pose)
    {
        var worldToBody = Quaternion.Conjugate(NodePose.Rotation);
        var position = Vector3.Transform(pose.Position - NodePose.Position, worldToBody);
        return new Pose(position, worldToBody * pose.Rotation);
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
        Body.Damping = (LossPerStep(body.Damping), LossPerStep(body.AngularDamping));
    }

    /// <summary>Converts a damping per second to the fraction of its speed that the body loses in one step.</summary>
    float LossPerStep(float damping) => 1 - 1 / (1 + damping * Node.World.Time.FixedStep);
}
