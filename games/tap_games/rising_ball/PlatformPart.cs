namespace Whale.TapGames.RisingBall;

/// <summary>A part of a platform: nothing, a harmless one, or a red one with spikes.</summary>
public enum PlatformPart { Gap, Bar, Enmy }
