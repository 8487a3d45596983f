namespace Whale.Engine;

/// <summary>A cross section of a line, from the line's left edge to its right edge.</summary>
/// <param name="LeftOnDisc">
/// Texture coordinate of the left edge on a white disc, whose soft rim antialiases the line. The disc's (-1, 0) is for the left edge of a
/// line, (0, 0) for its middle, and (0, 1) for the tip of a round end.
/// </param>
readonly record struct CrossSection(Vector3 Left, Vector3 Right, Vector2 LeftOnDisc, Vector2 RightOnDisc, Color Color);
