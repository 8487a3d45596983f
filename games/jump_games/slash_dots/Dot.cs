namespace Whale.Jumps.SlashDots;

/// <summary>A fruit or a thorn in the ring.</summary>
/// <param name="Position">Offset from the centre of the ring.</param>
/// <param name="Size">Diameter.</param>
/// <param name="isBlack">Whether this is a thorn and not a fruit.</param>
public readonly record struct Dot(Vector2 Position, float Size, bool isBlack);
