namespace Whale.Jumps.BallPlatformer;

public enum PowerUpType { Speed, Jump, Shrink, Grow }
