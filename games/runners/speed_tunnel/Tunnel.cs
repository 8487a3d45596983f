namespace Whale.Runners.SpeedTunnel;

/// <summary>Dimensions of the tunnel. Its centre line is at x = 0 and y = 0, and the whale stays at z = 0.</summary>
static class Tunnel
{
    /// <summary>Distance from the middle of the tunnel to each wall.</summary>
    public const float WallOffset = 5;

    public const float Width = WallOffset * 2;

    /// <summary>Distance from the middle of the tunnel to the whale.</summary>
    public const float WhaleOffset = 4.2f;

    /// <summary>Position of the tunnel's near end, which is behind the camera.</summary>
    public const float NearZ = -12;

    public const float FarZ = 75;
    public const float Length = FarZ - NearZ;

    /// <summary>Rotation of each side of the tunnel, in degrees. The floor is at 0.</summary>
    public static readonly float[] Sides = [0, 90, 180, 270];

    /// <summary>
    /// Adds a child node for one side of the tunnel. The node is rotated so that its downward direction points to that side.
    /// </summary>
    public static Node Side(this Node parent, float angle)
    {
        var side = parent.AddChild("Side");
        side.LocalRotation = Angles.FromEuler(0, 0, angle);
        return side;
    }
}
