namespace Whale.Runners.SpeedTunnel;

/// <param name="Oposite">The opposite side of the tunnel.</param>
/// <param name="YOffSet">Position of the whale relative to the middle of the tunnel. Negative on the floor and the left wall.</param>
/// <param name="Angle">Angle from the floor to this side, in degrees.</param>
public sealed record vx_SidesInfo(LevelSides Side, LevelSides Oposite, float YOffSet, float Angle)
{
    public bool IsVertical => Side is LevelSides.Up or LevelSides.Down;
}
