namespace Whale.Runners.SpeedTunnel;

/// <summary>Stores the wall along which the whale swims, and raises a signal when the whale changes to another one.</summary>
public sealed class vx_ChangerManager : Component
{
    // For the left and the right wall, YOffSet is the whale's x coordinate.
    static readonly vx_SidesInfo[] Sides =
    [
        new(LevelSides.Down, Oposite: LevelSides.Up, YOffSet: -Tunnel.WhaleOffset, Angle: 0),
        new(LevelSides.Left, Oposite: LevelSides.Right, YOffSet: -Tunnel.WhaleOffset, Angle: -90),
        new(LevelSides.Right, Oposite: LevelSides.Left, YOffSet: Tunnel.WhaleOffset, Angle: 90),
        new(LevelSides.Up, Oposite: LevelSides.Down, YOffSet: Tunnel.WhaleOffset, Angle: 180),
    ];

    public vx_SidesInfo CurrentSide { get; private set; } = Sides[0];

    /// <summary>Raised when the whale moves to another wall. The value is true if it flips to the opposite wall.</summary>
    public Signal<bool> Changed { get; } = new();

    /// <param name="byFlip">Whether the whale flips to the opposite wall. Otherwise it swims around a corner.</param>
    public void Change(LevelSides side, bool byFlip)
    {
        CurrentSide = Sides.First(info => info.Side == side);
        Changed.Raise(byFlip);
    }
}
