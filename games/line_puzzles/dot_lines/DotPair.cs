namespace Whale.LinePuzzles.DotLines;

/// <summary>Two dots to be connected, and their positions in cells. The middle of the board is (0, 0).</summary>
readonly record struct DotPair(Color Color, Vector2 From, Vector2 To);
