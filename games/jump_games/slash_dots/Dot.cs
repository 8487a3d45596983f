namespace Whale.Jumps.SlashDots;

/// <summary>Hangs in the ring: a fruit, or a thorn.</summary>
public readonly record struct Dot(Vector2 Position, float Size, bool isBlack);
