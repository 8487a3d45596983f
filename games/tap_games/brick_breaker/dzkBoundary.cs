namespace Whale.TapGames.BrickBreaker;

/// <summary>Between which places the middle of the paddle can be.</summary>
public readonly record struct dzkBoundary(float xMin, float xMax);
