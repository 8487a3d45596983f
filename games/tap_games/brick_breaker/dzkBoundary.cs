namespace Whale.TapGames.BrickBreaker;

/// <summary>Range in which the center of the paddle can move.</summary>
public readonly record struct dzkBoundary(float xMin, float xMax);
