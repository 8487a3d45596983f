namespace Whale.Runners.SpeedTunnel;

/// <summary>
/// A kind of obstacle. Determines which kinds may follow it, and how soon. The object that moves through the tunnel is a
/// <see cref="vx_ObstacleRoot"/>, which contains all kinds and shows one of them.
/// </summary>
public sealed class vx_Obstacle : Component
{
    public int ID;

    /// <summary>Lowest <see cref="vx_LevelInfo.ObstaclesLevel"/> at which this kind appears.</summary>
    public int Level;

    /// <summary>Additional pause before the next obstacle, in tenths of a second.</summary>
    public float ExtraSpaceTime;

    /// <summary>The sequence that sometimes follows this obstacle: IDs of obstacles, in exactly this order.</summary>
    public int[] Secuence = [];

    /// <summary>IDs of obstacles that must not follow this one.</summary>
    public int[] Rejects = [];
}
