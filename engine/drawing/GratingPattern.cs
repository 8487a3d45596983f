namespace Whale.Engine;

/// <summary>
/// What a <see cref="Grating"/> is made of, with the numbers by which exercises choose it. They have further numbers for the
/// same patterns in other colours (7 for 6, 12 for 11, ...): a grating takes these too.
/// </summary>
public enum GratingPattern
{
    /// <summary>The first colour everywhere.</summary>
    Plain = 0,
    Stripes = 6,
    Checks = 11,
    Dots = 16,
    Diamonds = 18,
    Rays = 20,
    Circles = 24,
    Squares = 28,
}
