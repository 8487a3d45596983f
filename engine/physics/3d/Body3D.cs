namespace Whale.Engine;

/// <summary>A body in space.</summary>
public sealed class Body3D : Body
{
    /// <summary>Units a second.</summary>
    public Vector3 Velocity
    {
        get => LinearMotion;
        set => SetMotion(value, AngularMotion);
    }

    /// <summary>Degrees a second about the axis that it points along.</summary>
    public Vector3 AngularVelocity
    {
        get => AngularMotion;
        set => SetMotion(LinearMotion, value);
    }

    /// <summary>Changes the velocity at once, by the impulse over the mass.</summary>
    public void AddImpulse(Vector3 impulse) => Velocity += impulse / Mass;

    /// <summary>Changes the spin with the next step, the less the heavier and larger the body is.</summary>
    public void AddAngularImpulse(Vector3 impulse) => AddTorque(impulse / Time.FixedStep);

    /// <summary>Acts during the next step only.</summary>
    public void AddTorque(Vector3 torque) => AddLoad(Vector3.Zero, torque);

    private protected override Physics Physics => World.Physics3D;
}
