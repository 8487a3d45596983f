namespace Whale.Vision.WhaleClimb;

public enum PowerUpType { Big, Small }
