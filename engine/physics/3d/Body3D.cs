namespace Whale.Engine;

public sealed class Body3D : Body
{
    /// <summary>Units per second.</summary>
    public Vector3 Velocity
    {
        get => LinearVelocity3D;
        set => SetVelocities(value, AngularVelocity3D);
    }

    /// <summary>The vector points along the axis of rotation. Its length is the speed in degrees per second.</summary>
    public Vector3 AngularVelocity
    {
        get => AngularVelocity3D;
        set => SetVelocities(LinearVelocity3D, value);
    }

    /// <summary>Changes the velocity immediately, by the impulse divided by the mass. Kinematic bodies ignore impulses.</summary>
    public void AddImpulse(Vector3 impulse)
    {
        if (Type == BodyType.Dynamic) Velocity += impulse / Mass;
    }

    /// <summary>
    /// Changes the angular velocity in the next step. A heavier or larger body changes less, because it has a greater moment of inertia,
    /// which only the solver knows.
    /// </summary>
    public void AddAngularImpulse(Vector3 impulse) => AddTorque(impulse / Time.FixedStep);

    /// <summary>Applies a torque during the next step only.</summary>
    public void AddTorque(Vector3 torque) => AddPendingTorque(torque);

    private protected override Physics Physics => World.Physics3D;
}
