namespace Whale.TapGames.RisingBall;

/// <summary>What a platform is made of, all around.</summary>
public enum PlatformPart { Gap, Bar, Enmy }
