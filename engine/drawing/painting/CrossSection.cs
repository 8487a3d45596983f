namespace Whale.Engine;

/// <summary>
/// A cross section of a line. By default, a line has the texture of a white disc, whose soft rim antialiases the line's edges.
/// </summary>
/// <param name="LeftOnDisc">
/// Point of the disc that is drawn at the left edge. The centre of the disc is (0, 0), and its radius is 1.
/// </param>
readonly record struct CrossSection(Vector3 Left, Vector3 Right, Vector2 LeftOnDisc, Vector2 RightOnDisc, Color Color);
