namespace Whale.Kit;

/// <summary>
/// Rotates a ball as it rolls over the ground, but only at half speed, because a ball that rotates too fast seems to stand still.
/// </summary>
public sealed class Rolling : Component
{
    Vector3 last;

    protected override void OnLateUpdate()
    {
        var offset = (Node.Position - last) with { Y = 0 };
        last = Node.Position;
        if (offset.Length() is 0 or > 5) return;
        var axis = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, offset));
        Node.Rotation = Quaternion.CreateFromAxisAngle(axis, offset.Length() / Node.Scale.X) * Node.Rotation;
    }
}
