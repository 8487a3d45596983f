namespace Whale.Jumps.WaveHopper;

/// <summary>
/// An object that stands on a cube. A cactus ends the round, a spring makes the next hop longer, and a star fills all holes.
/// </summary>
public enum CubeItem { None, Cactus, Spring, Star }
