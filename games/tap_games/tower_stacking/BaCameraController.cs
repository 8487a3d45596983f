namespace Whale.TapGames.TowerStacking;

/// <summary>Moves the camera up with the tower.</summary>
public sealed class BaCameraController : Component
{
    const float smoothSpeed = 2;

    float initialY, targetY;

    protected override void OnCreate() => initialY = targetY = Node.Position2D.Y;

    /// <param name="height">Height above the ground that has to be visible.</param>
    public void LookAt(float height) => targetY = initialY + MathF.Max(0, height);

    public void ResetCamera() => (targetY, Node.Position2D) = (initialY, new(0, initialY));

    protected override void OnLateUpdate() =>
        Node.Position2D = new(0, float.Lerp(Node.Position2D.Y, targetY, MathF.Min(1, smoothSpeed * Time.Delta)));
}
