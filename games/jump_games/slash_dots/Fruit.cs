namespace Whale.Jumps.SlashDots;

/// <param name="Half">The right half, with the cut on its left side.</param>
public sealed record Fruit(Art Whole, Art Half, Color Juice);
