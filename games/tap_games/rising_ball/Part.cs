namespace Whale.TapGames.RisingBall;

/// <summary>What a platform is made of, all around.</summary>
public enum Part { Gap, Bar, Enmy }
