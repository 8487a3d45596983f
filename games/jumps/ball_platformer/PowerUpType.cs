namespace Whale.Jumps.BallPlatformer;

public enum PowerUpType { Jump, Shrink }
