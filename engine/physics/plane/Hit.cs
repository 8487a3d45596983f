namespace Whale.Engine;

/// <summary>Where a ray meets a collider.</summary>
public readonly record struct Hit(Collider Collider, Vector2 Point, float Distance);
