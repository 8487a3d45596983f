namespace Whale.Engine;

/// <summary>A cross section of a line, from the line's left edge to its right edge.</summary>
/// <param name="LeftOnDisc">
/// Where the left edge lies on the white disc whose soft rim antialiases the line. (-1, 0) is the left edge of a line, (0, 0) its middle,
/// and (0, 1) the tip of a round end.
/// </param>
readonly record struct CrossSection(Vector3 Left, Vector3 Right, Vector2 LeftOnDisc, Vector2 RightOnDisc, Color Color);
