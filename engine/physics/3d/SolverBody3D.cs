using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;

namespace Whale.Engine;

sealed class SolverBody3D : SolverBody
{
    readonly Dictionary<ulong, Collider3D> collidersOfAllBodies;

    /// <param name="collidersOfAllBodies">All colliders that have a shape in the solver, by the ID of the shape.</param>
    public SolverBody3D(Node node, Body? body, Jitter2.World solver, Dictionary<ulong, Collider3D> collidersOfAllBodies) : base(node, body)
    {
        this.collidersOfAllBodies = collidersOfAllBodies;
        JitterBody = solver.CreateRigidBody();
        // Configure sets the final type of a body before the first step.
        JitterBody.MotionType = body ? MotionType.Kinematic : MotionType.Static;
        SolverPose = NodePose;
    }

    /// <summary>The body in Jitter, the library that solves 3D physics.</summary>
    public RigidBody JitterBody { get; }

    public override bool IsEnabled
    {
        set
        {
            // Making the body static for a moment clears its velocity. Before the next step, Configure makes it dynamic or kinematic again.
            // A disabled body still doesn't fall, because SolverBody applies no forces to it.
            if (!value) JitterBody.MotionType = MotionType.Static;
            ConfigureBeforeNextStep();
        }
    }

    protected override bool IsAwake => JitterBody.IsActive;

    protected override Pose SolverPose
    {
        get => new(JitterBody.Position, JitterBody.Orientation);
        set
        {
            JitterBody.Position = value.Position;
            JitterBody.Orientation = value.Rotation;
            JitterBody.SetActivationState(true);
        }
    }

    protected override (Vector3 Linear, Vector3 Angular) Velocity
    {
        get => (JitterBody.Velocity, JitterBody.AngularVelocity);
        set
        {
            if (JitterBody.MotionType == MotionType.Static)
            {
                // The solver accepts no velocity for a static body, not even 0. A node with a collider but no Body is static until the game
                // moves it. From then on, it is kinematic.
                if (value == default) return;
                JitterBody.MotionType = MotionType.Kinematic;
            }
            JitterBody.Velocity = value.Linear;
            JitterBody.AngularVelocity = value.Angular;
        }
    }

    public void Add(RigidBodyShape shape, Collider3D collider)
    {
        collidersOfAllBodies[shape.ShapeId] = collider;
        JitterBody.AddShape(shape);
        // The solver has one bounce and one friction for the whole body, so those of the last collider count.
        JitterBody.Restitution = collider.Bounce;
        JitterBody.Friction = collider.Friction;
        ConfigureBeforeNextStep();
    }

    public void Remove(RigidBodyShape shape)
    {
        collidersOfAllBodies.Remove(shape.ShapeId);
        // If the body has left the solver, its shapes have left with it.
        if (JitterBody.IsValid) JitterBody.RemoveShape(shape);
        ConfigureBeforeNextStep();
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
        // Waking a body restarts the time until it may fall asleep. So a body that is awake isn't woken, or it would never come to rest.
        JitterBody.AddForce(force, wakeup: !IsAwake);
        JitterBody.Torque += torque;
    }

    protected override void Configure(Body body)
    {
        JitterBody.MotionType = body.Type == BodyType.Dynamic ? MotionType.Dynamic : MotionType.Kinematic;
        JitterBody.AllowedMotion = body.CanRotate ? MotionAxes.All : MotionAxes.Linear;
        JitterBody.EnableCcd = body.IsContinuous;
        JitterBody.SetMassInertia(body.Mass);
        JitterBody.Damping = (LossPerStep(body.Damping), LossPerStep(body.AngularDamping));
    }

    /// <summary>
    /// Converts a damping per second to the fraction of its speed that the body loses in one step. For small values, this is the damping
    /// times the step. With this formula, it stays below 1 for large ones.
    /// </summary>
    float LossPerStep(float damping) => 1 - 1 / (1 + damping * Node.World.Time.FixedStep);
}
