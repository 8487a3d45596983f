namespace Whale.TapGames.RisingBall;

/// <summary>A part of a platform: a gap, a harmless bar, or a red bar with spikes.</summary>
public enum PlatformPart { Gap, Bar, Enmy }
