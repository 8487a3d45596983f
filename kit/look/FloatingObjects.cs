namespace Whale.Kit;

/// <summary>Small objects that float in the background of a scene.</summary>
public enum FloatingObjects { None, Bubbles, Clouds, Stars }
