namespace Whale.Engine;

/// <summary>A corner of the triangles of a <see cref="Mesh"/>.</summary>
/// <param name="Normal">Which way the surface faces there, with length 1. A triangle is seen from that side only.</param>
/// <param name="TextureCoordinate">Which point of the surface's picture lies there, from (0, 0) at the top left to (1, 1).</param>
/// <param name="Color">Multiplied by the colours of the surface and of the model.</param>
public readonly record struct Vertex(Vector3 Position, Vector3 Normal, Vector2 TextureCoordinate, Color Color);
