namespace Whale.Jumps.WaveHopper;

/// <summary>What stands on a cube.</summary>
public enum Load { None, Tree, Spring, Refill }
