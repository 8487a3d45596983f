namespace Whale.TapGames.TowerStacking;

/// <summary>Moves the camera up with the tower.</summary>
public sealed class BaCameraController : Component
{
    /// <summary>Speed of the camera, in multiples of the remaining distance per second.</summary>
    public float smoothSpeed = 2;

    float initialY;
    float targetY;

    protected override void OnCreate()
    {
        initialY = Node.Position2D.Y;
        targetY = initialY;
    }

    /// <param name="height">Height above the ground that has to be visible.</param>
    public void LookAt(float height) => targetY = initialY + MathF.Max(0, height);

    public void ResetCamera()
    {
        targetY = initialY;
        Node.Position2D = new(0, initialY);
    }

    protected override void OnLateUpdate()
    {
        var fraction = Smoothing.Fraction(smoothSpeed, Time.Delta);
        Node.Position2D = new(0, float.Lerp(Node.Position2D.Y, targetY, fraction));
    }
}
