namespace Whale.Engine;

/// <summary>A cross section of a line.</summary>
/// <param name="LeftOnDisc">Texture coordinate of the left edge on a white disc with radius 1.</param>
readonly record struct CrossSection(Vector3 Left, Vector3 Right, Vector2 LeftOnDisc, Vector2 RightOnDisc, Color Color);
