namespace Whale.Jumps.WaveHopper;

/// <summary>What stands on a cube.</summary>
public enum CubeItem { None, Tree, Spring, Refill }
