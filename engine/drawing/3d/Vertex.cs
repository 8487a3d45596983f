namespace Whale.Engine;

/// <summary>A corner of the triangles of a <see cref="Mesh"/>.</summary>
/// <param name="Normal">
/// Unit vector perpendicular to the surface. A triangle is only visible from the side to which its normals point.
/// </param>
/// <param name="TextureCoordinate">Point of the material's texture, from (0, 0) at the top left to (1, 1) at the bottom right.</param>
/// <param name="Color">Multiplied by the colours of the material and of the model.</param>
public readonly record struct Vertex(Vector3 Position, Vector3 Normal, Vector2 TextureCoordinate, Color Color);
