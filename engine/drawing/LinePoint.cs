namespace Whale.Engine;

/// <summary>One point of a line, and how the line looks there.</summary>
public readonly record struct LinePoint(Vector3 Place, float Width, Color Color);
