namespace Whale.Engine;

/// <summary>
/// The pattern of a <see cref="Grating"/>. Exercises select a pattern by its number. Some patterns have two numbers: 6 and 7 both select
/// <see cref="Stripes"/>.
/// </summary>
public enum GratingPattern
{
    /// <summary>No pattern, only the first colour.</summary>
    Plain = 0,
    Stripes = 6,
    Checks = 11,
    Dots = 16,
    Diamonds = 18,
    Rays = 20,
    Circles = 24,
    Squares = 28,
}
