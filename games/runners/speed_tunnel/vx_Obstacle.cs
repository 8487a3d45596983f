namespace Whale.Runners.SpeedTunnel;

/// <summary>One kind of obstacle: what may follow it, and how long the way to the next one is.</summary>
public sealed class vx_Obstacle : Component
{
    public const int Possibilities = 2;

    public int ID;

    /// <summary>The level of obstacles from which on it comes.</summary>
    public int Level;

    /// <summary>Tenths of a second until the next one, on top of the usual pause.</summary>
    public float ExtraSpaceTime;

    /// <summary>IDs that may come after it in this order, each time with a chance of one in <see cref="Possibilities"/>.</summary>
    public int[] Secuence = [];

    /// <summary>IDs that must not follow it.</summary>
    public int[] Rejects = [];
}
