namespace Whale.Runners.SpeedTunnel;

/// <param name="Oposite">Where a flip leads.</param>
/// <param name="YOffSet">Where the runner rides: its height on floor and ceiling, on the side walls how far right it is.</param>
/// <param name="Angle">Turns what stands on the floor so that it stands on this side.</param>
public sealed record vx_SidesInfo(LevelSides Side, LevelSides Oposite, float YOffSet, float Angle)
{
    public bool IsVertical => Side is LevelSides.Up or LevelSides.Down;
}
