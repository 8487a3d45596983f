namespace Whale.Kit;

/// <summary>Small objects that float in the background of a scene.</summary>
public enum Flecks { None, Bubbles, Clouds, Stars }
