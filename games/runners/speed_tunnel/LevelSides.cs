namespace Whale.Runners.SpeedTunnel;

/// <summary>The four walls of the tunnel, seen from inside. The whale can swim along each of them.</summary>
public enum LevelSides { Left, Right, Up, Down }
