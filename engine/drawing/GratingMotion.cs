namespace Whale.Engine;

/// <summary>How a <see cref="Grating"/> moves when its clock advances. Exercises select a motion by its number.</summary>
public enum GratingMotion
{
    Still = 0,

    /// <summary>Turns counter-clockwise around the centre. The speed is in radians per second and has a safe upper limit.</summary>
    Turn = 1,

    /// <summary>Swaps the colours and swaps them back. The speed is the number of times per second.</summary>
    Blink = 3,

    /// <summary>Moves to the right. The speed is in stripes per second.</summary>
    Slide = 4,

    /// <summary>Moves to the right and up at once. The speed in each direction is in stripes per second.</summary>
    SlideUp = 5,
}
