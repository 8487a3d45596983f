namespace Whale.Engine;

/// <summary>
/// The pattern of a <see cref="Grating"/>. Exercises select it by its number. They have further numbers for the same patterns in other
/// colours (7 for 6, 12 for 11, ...), which a grating accepts too.
/// </summary>
public enum GratingPattern
{
    /// <summary>Only the first colour.</summary>
    Plain = 0,
    Stripes = 6,
    Checks = 11,
    Dots = 16,
    Diamonds = 18,
    Rays = 20,
    Circles = 24,
    Squares = 28,
}
