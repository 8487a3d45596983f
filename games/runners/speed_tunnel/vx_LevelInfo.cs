namespace Whale.Runners.SpeedTunnel;

/// <summary>One level of difficulty. Enough stars or enough points lead to the next one.</summary>
/// <param name="Name">Shown when it begins, with the second line if it has one.</param>
/// <param name="Speed">Of the obstacles and of the lights along the edges.</param>
/// <param name="PointsNeeded">Stars that must be exceeded.</param>
/// <param name="ProgresiveNeeded">Points that must be exceeded.</param>
/// <param name="ObstaclesLevel">Up to which level obstacles come.</param>
public sealed record vx_LevelInfo(
    string Name, string SubName, int Speed, int PointsNeeded, int ProgresiveNeeded, int ObstaclesLevel, SoundClip? m_AudioClip = null);
