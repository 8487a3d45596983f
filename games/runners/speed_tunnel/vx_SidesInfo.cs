namespace Whale.Runners.SpeedTunnel;

/// <summary>A wall of the tunnel, and where the whale swims along it.</summary>
/// <param name="Oposite">The opposite side of the tunnel.</param>
/// <param name="YOffSet">
/// Position of the whale relative to the middle of the tunnel: y on the floor and the ceiling, x on the two side walls.
/// </param>
/// <param name="Angle">Angle from the floor to this side, in degrees.</param>
public sealed record vx_SidesInfo(LevelSides Side, LevelSides Oposite, float YOffSet, float Angle)
{
    /// <summary>Whether <see cref="YOffSet"/> is a y coordinate. The floor and the ceiling themselves are level.</summary>
    public bool IsVertical => Side is LevelSides.Up or LevelSides.Down;
}
