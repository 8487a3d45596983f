namespace Whale.Jumps.SlashDots;

/// <summary>A fruit or a thorn in the ring.</summary>
public readonly record struct Dot(Vector2 Position, float Size, bool isBlack);
