namespace Whale.Engine;

/// <summary>
/// The left and right edge of a line at one of its points. A line without a texture shows a disc, which is stretched along the line and
/// gives it soft edges and round ends.
/// </summary>
/// <param name="LeftOnDisc">
/// Position on the disc that the left edge shows. The disc is white with a soft edge, and reaches from (-1, -1) to (1, 1).
/// </param>
readonly record struct CrossSection(Vector3 Left, Vector3 Right, Vector2 LeftOnDisc, Vector2 RightOnDisc, Color Color);
