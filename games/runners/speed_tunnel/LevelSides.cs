namespace Whale.Runners.SpeedTunnel;

/// <summary>The inner sides of the tunnel. The runner can ride on each of them.</summary>
public enum LevelSides { Left, Right, Up, Down }
