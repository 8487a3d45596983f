namespace Whale.Engine;

/// <summary>How a <see cref="Grating"/> moves, with the numbers that exercises use.</summary>
public enum GratingMotion
{
    Still = 0,

    /// <summary>Rotates counter-clockwise around the centre. The speed is in radians per second, up to a safe limit.</summary>
    Turn = 1,

    /// <summary>Swaps the two colours back and forth. The speed is in full cycles per second.</summary>
    Blink = 3,

    /// <summary>Moves to the right. The speed is in stripes per second.</summary>
    Slide = 4,

    /// <summary>Moves diagonally, to the right and up. The speed along each axis is in stripes per second.</summary>
    SlideUp = 5,
}
