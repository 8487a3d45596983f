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

    private protected override Physics Physics => World.Physics3D;
}
