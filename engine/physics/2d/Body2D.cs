namespace Whale.Engine;

/// <summary>A body in 2D. On a canvas, distances are in screen points, and physics treats 100 of them as one metre.</summary>
public sealed class Body2D : Body
{
    /// <summary>Units per second.</summary>
    public Vector2 Velocity
    {
        get => LinearVelocity3D.XY();
        set => SetVelocities(new Vector3(value, 0), AngularVelocity3D);
    }

    /// <summary>Degrees per second, counter-clockwise.</summary>
    public float AngularVelocity
    {
        get => AngularVelocity3D.Z;
        set => SetVelocities(LinearVelocity3D, new Vector3(0, 0, value));
    }

    /// <summary>Changes the velocity immediately, by the impulse divided by the mass. Kinematic bodies ignore impulses.</summary>
    public void AddImpulse(Vector2 impulse)
    {
        if (Type == BodyType.Dynamic) Velocity += impulse / Mass;
    }

    /// <summary>
    /// Changes the angular velocity in the next step. A heavier or larger body changes less, because it has a greater moment of inertia,
    /// which only the solver knows.
    /// </summary>
    public void AddAngularImpulse(float impulse) => AddTorque(impulse / Time.FixedStep);

    /// <summary>Applies a force during the next step only.</summary>
    public void AddForce(Vector2 force) => AddPendingForce(new Vector3(force, 0));

    /// <summary>Applies a torque during the next step only.</summary>
    public void AddTorque(float torque) => AddPendingTorque(new Vector3(0, 0, torque));

    private protected override Physics Physics => World.Physics2D;
}
