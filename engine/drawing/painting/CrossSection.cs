namespace Whale.Engine;

/// <summary>The left and right edge of a line at one of its points.</summary>
/// <param name="LeftOnDisc">
/// Position of the left edge on a plain line's texture. This is a white disc with a soft edge, which reaches from (-1, -1) to (1, 1).
/// </param>
readonly record struct CrossSection(Vector3 Left, Vector3 Right, Vector2 LeftOnDisc, Vector2 RightOnDisc, Color Color);
