namespace Whale.Jumps.WaveHopper;

/// <summary>An object that stands on a cube.</summary>
public enum CubeItem { None, Tree, Spring, Refill }
