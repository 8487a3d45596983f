namespace Whale.Jumps.SlashDots;

/// <param name="Half">The right one, with the cut to the left.</param>
public sealed record Fruit(Art Whole, Art Half, Color Juice);
