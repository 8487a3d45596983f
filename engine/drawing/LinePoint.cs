namespace Whale.Engine;

/// <summary>A point of a line, with the width and colour that the line has there.</summary>
public readonly record struct LinePoint(Vector3 Position, float Width, Color Color);
