namespace Whale.Engine;

/// <summary>A collider that a ray hits, with the point and the distance.</summary>
public readonly record struct RaycastHit(Collider Collider, Vector2 Point, float Distance);
