namespace Whale.Engine;

/// <summary>A cross section of a line, from the line's left edge to its right edge.</summary>
/// <param name="LeftOnDisc">
/// Texture coordinate of the left edge. The texture is a white disc with radius 1 around (0, 0). Its soft rim antialiases the line.
/// </param>
readonly record struct CrossSection(Vector3 Left, Vector3 Right, Vector2 LeftOnDisc, Vector2 RightOnDisc, Color Color);
