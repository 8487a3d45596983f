namespace Whale.Engine;

/// <summary>The left and right edge of a line at one of its points.</summary>
/// <param name="LeftOnDisc">
/// Texture coordinate at the left edge. The texture is a white disc around (0, 0) with radius 1. Its soft rim antialiases the line.
/// </param>
readonly record struct CrossSection(Vector3 Left, Vector3 Right, Vector2 LeftOnDisc, Vector2 RightOnDisc, Color Color);
