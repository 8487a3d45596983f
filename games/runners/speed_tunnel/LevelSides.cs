namespace Whale.Runners.SpeedTunnel;

/// <summary>The inner sides of the tunnel. The whale can swim along each of them.</summary>
public enum LevelSides { Left, Right, Up, Down }
