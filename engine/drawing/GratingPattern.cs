namespace Whale.Engine;

/// <summary>
/// The pattern of a <see cref="Grating"/>. Exercises select a pattern by its number. Most patterns have a second number: 6 and 7 both
/// select <see cref="Stripes"/>. In the exercises' list, 6 stands for black and white stripes and 7 for red and yellow ones. But the
/// colours themselves are <see cref="Grating.First"/> and <see cref="Grating.Second"/>.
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
