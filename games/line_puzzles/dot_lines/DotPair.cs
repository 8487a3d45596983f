namespace Whale.LinePuzzles.DotLines;

/// <summary>Two dots to be connected, and the cells on which they stand.</summary>
readonly record struct DotPair(Color Color, Vector2 From, Vector2 To);
