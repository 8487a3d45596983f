namespace Whale.Engine;

/// <summary>What a <see cref="Grating"/> does as its clock goes on, with the numbers by which exercises choose it.</summary>
public enum GratingMotion
{
    Still = 0,

    /// <summary>Counter-clockwise round its middle. The speed is in radians a second, as far as that is safe.</summary>
    Turn = 1,

    /// <summary>The colours change places and back again, so many times a second.</summary>
    Blink = 3,

    /// <summary>To the right, so many stripes a second.</summary>
    Slide = 4,

    /// <summary>To the right and up, so many stripes a second each.</summary>
    SlideUp = 5,
}
