namespace Whale.Engine;

/// <summary>The left and right edge of a line at one of its points.</summary>
/// <param name="LeftOnDisc">
/// Texture coordinate at the left edge. The texture, a white dot with a soft edge, reaches from (-1, -1) to (1, 1).
/// </param>
readonly record struct CrossSection(Vector3 Left, Vector3 Right, Vector2 LeftOnDisc, Vector2 RightOnDisc, Color Color);
