namespace Whale.Engine;

/// <summary>A cross section of a line, from the line's left edge to its right edge.</summary>
/// <param name="LeftShade">
/// Point of a disc that gives the line its soft edges: (-1, 0) is the left edge, (0, 0) the middle, and (0, 1) the end.
/// </param>
readonly record struct CrossSection(Vector3 Left, Vector3 Right, Vector2 LeftShade, Vector2 RightShade, Color Color);
