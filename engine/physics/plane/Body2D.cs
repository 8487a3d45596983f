using System.Numerics;

namespace Whale.Engine;

/// <summary>A body in the plane. Below a canvas it counts in canvas units, a hundred for one unit of the world.</summary>
public sealed class Body2D : Body
{
    Vector2 velocity;
    float spin;
    Vector2 force;
    float torque;

    /// <summary>Units a second.</summary>
    public Vector2 Velocity
    {
        get => velocity;
        set => (velocity, IsStirred) = (value, true);
    }

    /// <summary>Degrees a second, counter-clockwise.</summary>
    public float Spin
    {
        get => spin;
        set => (spin, IsStirred) = (value, true);
    }

    internal Solid2D? Solid { get; private set; }

    /// <summary>Whether the game changed its motion since the last step.</summary>
    internal bool IsStirred { get; private set; }

    /// <summary>Changes the velocity at once, by the impulse over the mass.</summary>
    public void Push(Vector2 impulse) => Velocity += impulse / Mass;

    /// <summary>Changes the spin with the next step, the less the heavier and larger the body is.</summary>
    public void Twist(float impulse) => AddTorque(impulse / Time.FixedStep);

    /// <summary>Acts during the next step only.</summary>
    public void AddForce(Vector2 force) => (this.force, IsStirred) = (this.force + force, true);

    /// <summary>Acts during the next step only.</summary>
    public void AddTorque(float torque) => (this.torque, IsStirred) = (this.torque + torque, true);

    /// <summary>What gravity, forces and damping make of the motion within one step.</summary>
    internal void Accelerate(float seconds, Vector2 gravity, float inertia)
    {
        velocity = (velocity + (gravity * GravityScale + force / Mass) * seconds) / (1 + Damping * seconds);
        spin = (spin + torque / inertia * Angles.Degrees * seconds) / (1 + SpinDamping * seconds);
        (force, torque, IsStirred) = (default, 0, false);
    }

    /// <summary>What the solver made of the motion.</summary>
    internal void Take(Vector2 velocity, float spin) => (this.velocity, this.spin) = (velocity, spin);

    protected internal override void OnEnable()
    {
        Solid ??= World.Physics2D.AddSolid(Node, this);
        Solid.Core.Enabled = IsStirred = true;
    }

    protected internal override void OnDisable() => Solid!.Core.Enabled = false;

    protected internal override void OnDestroy()
    {
        if (Solid != null) World.Physics2D.Remove(Solid);
    }
}
