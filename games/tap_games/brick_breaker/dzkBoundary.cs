namespace Whale.TapGames.BrickBreaker;

/// <summary>Range in which the centre of the paddle can move.</summary>
public readonly record struct dzkBoundary(float xMin, float xMax);
