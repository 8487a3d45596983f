namespace Whale.Kit;

/// <summary>
/// Rotates a ball as it rolls over the ground, but only at half speed, because a ball that rotates too fast seems to stand still.
/// </summary>
public sealed class Rolling : Component
{
    /// <summary>Longer distances within a frame aren't rolled, because the ball was placed somewhere else.</summary>
    const float MaxDistance = 5;

    Vector3 previousPosition;

    protected override void OnLateUpdate()
    {
        var offset = (Node.Position - previousPosition) with { Y = 0 };
        previousPosition = Node.Position;
        var distance = offset.Length();
        if (distance is 0 or > MaxDistance) return;

        var axis = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, offset));
        var diameter = Node.Scale.X;
        var angle = distance / diameter; // Distance divided by the radius would be the full speed.
        Node.Rotation = Quaternion.CreateFromAxisAngle(axis, angle) * Node.Rotation;
    }
}
