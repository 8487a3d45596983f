namespace Whale.LinePuzzles.DotLines;

/// <summary>Two dots to be connected. The cell in the middle of the board is (0, 0).</summary>
readonly record struct DotPair(Color Color, Cell From, Cell To);
