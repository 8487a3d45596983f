namespace Whale.Engine;

/// <summary>Where a ray meets a collider.</summary>
public readonly record struct RaycastHit(Collider Collider, Vector2 Point, float Distance);
