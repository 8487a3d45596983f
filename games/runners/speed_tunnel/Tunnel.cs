namespace Whale.Runners.SpeedTunnel;

/// <summary>How large the tunnel is. Its middle is at (0, 0), and the runner is where z is 0.</summary>
static class Tunnel
{
    /// <summary>From the middle to each wall.</summary>
    public const float Half = 5;

    /// <summary>From the middle to where the runner rides.</summary>
    public const float Ride = 4.2f;

    public const float Near = -12;
    public const float Far = 75;
    public const float Length = Far - Near;

    /// <summary>How the tunnel is turned so that each of its sides becomes the floor.</summary>
    public static readonly float[] Sides = [0, 90, 180, 270];

    /// <summary>A node whose floor is one of the sides.</summary>
    public static Node Side(this Node parent, float angle)
    {
        var side = parent.AddChild("Side");
        side.LocalRotation = Angles.FromEuler(0, 0, angle);
        return side;
    }
}
