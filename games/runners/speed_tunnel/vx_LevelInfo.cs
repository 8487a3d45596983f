namespace Whale.Runners.SpeedTunnel;

/// <summary>A level of difficulty. The next one starts when the child has enough stars or enough points.</summary>
/// <param name="Name">Shown when the level starts, with <see cref="SubName"/> below it.</param>
/// <param name="Speed">Speed of the obstacles and of the lights along the edges.</param>
/// <param name="PointsNeeded">Number of stars (not points) above which the next level starts.</param>
/// <param name="ProgresiveNeeded">Number of points (not stars) above which the next level starts.</param>
/// <param name="ObstaclesLevel">Highest level of the obstacles that can appear.</param>
public sealed record vx_LevelInfo(
    string Name, string SubName, int Speed, int PointsNeeded, int ProgresiveNeeded, int ObstaclesLevel, SoundClip? m_AudioClip = null);
