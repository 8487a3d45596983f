namespace Whale.Engine;

/// <summary>
/// How a <see cref="Grating"/> moves. The exercises have a list of motions with the same numbers, so don't change them. The number 2 is
/// reserved there.
/// </summary>
public enum GratingMotion
{
    Still = 0,

    /// <summary>
    /// Rotates the pattern counter-clockwise around its centre. <see cref="Grating.Speed"/> is in radians per second. Speeds that
    /// would cause flashes are reduced.
    /// </summary>
    Turn = 1,

    /// <summary>Swaps the two colours back and forth. <see cref="Grating.Speed"/> is the number of full cycles per second.</summary>
    Blink = 3,

    /// <summary>Moves the pattern to the right. <see cref="Grating.Speed"/> is the number of stripe widths per second.</summary>
    Slide = 4,

    /// <summary>
    /// Moves the pattern diagonally, to the right and up. <see cref="Grating.Speed"/> is the number of stripe widths per second on each
    /// axis.
    /// </summary>
    SlideDiagonally = 5,
}
