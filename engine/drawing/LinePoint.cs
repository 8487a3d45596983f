namespace Whale.Engine;

/// <summary>One point of a line, and how the line looks there.</summary>
public readonly record struct LinePoint(Vector3 Position, float Width, Color Color);
