namespace Whale.Kit;

/// <summary>What floats far behind a scene.</summary>
public enum Flecks { None, Bubbles, Clouds, Stars }
