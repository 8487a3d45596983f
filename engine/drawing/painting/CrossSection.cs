namespace Whale.Engine;

/// <summary>Where a band is crossed from its left edge to its right one.</summary>
/// <param name="LeftShade">
/// The point's place on a disc that gives the band its soft edges: (-1, 0) for the left edge, (0, 0) for the middle, (0, 1) for
/// the end.
/// </param>
readonly record struct CrossSection(Vector3 Left, Vector3 Right, Vector2 LeftShade, Vector2 RightShade, Color Color);
