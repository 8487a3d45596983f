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

    /// <summary>Number of times that the area became light or dark in the last second.</summary>
    public int Changes => BitOperations.PopCount((lightFrames ^ lightFrames >> 1) & Second);

    /// <summary>Whether the area flashed more than three times in the last second. A flash consists of two changes.</summary>
    public bool IsFlashing => Changes > 6;

    /// <param name="counts">Whether changes to or from this value count as flashes.</param>
    public void See(float value, bool counts)
    {
        var (wasLight, isLight) = ((lightFrames & 1) != 0, value > extreme);
        if (isLight == wasLight || MathF.Abs(value - extreme) >= least && (counts || extremeCounts)) (extreme, extremeCounts) = (value, counts);
        else isLight = wasLight;
        lightFrames = lightFrames << 1 | (isLight ? 1UL : 0);
    }

    /// <summary>Returns whether both areas flash at almost the same time.</summary>
    public bool GoesWith(BrightnessChanges other) => BitOperations.PopCount((lightFrames ^ other.lightFrames) & Second) <= Frames / 8;
}
