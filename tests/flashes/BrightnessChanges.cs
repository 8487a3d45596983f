namespace Whale.Tests.Flashes;

/// <summary>Records when one area of the window was light or dark during the last second.</summary>
/// <param name="least">The smallest difference in brightness that counts as a change.</param>
sealed class BrightnessChanges(float least)
{
    const int Frames = 60;
    const ulong Second = (1UL << Frames) - 1;

    ulong lightFrames;
    float extreme;
    bool extremeCounts;

    /// <summary>How often the area became light or dark.</summary>
    public int Changes => BitOperations.PopCount((lightFrames ^ lightFrames >> 1) & Second);

    /// <summary>Whether there were more than three flashes of two changes each.</summary>
    public bool IsFlashing => Changes > 6;

    /// <param name="counts">
    /// Whether this value can be one end of a flash. A change counts if this is true for at least one of its ends.
    /// </param>
    public void See(float value, bool counts)
    {
        var (wasLight, isLight) = ((lightFrames & 1) != 0, value > extreme);
        if (isLight == wasLight || MathF.Abs(value - extreme) >= least && (counts || extremeCounts)) (extreme, extremeCounts) = (value, counts);
        else isLight = wasLight;
        lightFrames = lightFrames << 1 | (isLight ? 1UL : 0);
    }

    /// <summary>Whether both areas were light at the same times. If an object only moves past them, they weren't.</summary>
    public bool GoesWith(BrightnessChanges other) => BitOperations.PopCount((lightFrames ^ other.lightFrames) & Second) <= Frames / 8;
}
