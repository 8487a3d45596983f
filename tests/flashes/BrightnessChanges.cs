namespace Whale.Tests.Flashes;

/// <summary>In which frames of the last second a place was light, and in which dark.</summary>
/// <param name="least">The smallest change that tells the one from the other.</param>
sealed class BrightnessChanges(float least)
{
    const int Frames = 60;
    const ulong Second = (1UL << Frames) - 1;

    ulong lightFrames;
    float extreme;
    bool extremeCounts;

    /// <summary>How often it became light or dark.</summary>
    public int Changes => BitOperations.PopCount((lightFrames ^ lightFrames >> 1) & Second);

    /// <summary>Whether it went to and fro more than three times.</summary>
    public bool IsFlashing => Changes > 6;

    /// <param name="counts">A change counts where this is said of one of its ends.</param>
    public void See(float value, bool counts)
    {
        var (wasLight, isLight) = ((lightFrames & 1) != 0, value > extreme);
        if (isLight == wasLight || MathF.Abs(value - extreme) >= least && (counts || extremeCounts)) (extreme, extremeCounts) = (value, counts);
        else isLight = wasLight;
        lightFrames = lightFrames << 1 | (isLight ? 1UL : 0);
    }

    /// <summary>Whether both were light and dark at the same times. Where something only runs past, they aren't.</summary>
    public bool GoesWith(BrightnessChanges other) => BitOperations.PopCount((lightFrames ^ other.lightFrames) & Second) <= Frames / 8;
}
