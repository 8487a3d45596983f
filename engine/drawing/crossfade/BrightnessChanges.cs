namespace Whale.Engine;

/// <summary>Records when one area of the window was light or dark during the last second.</summary>
/// <param name="minChange">The smallest difference in brightness that counts as a change.</param>
public sealed class BrightnessChanges(float minChange)
{
    /// <summary>The brightness has to be recorded this many times per second.</summary>
    public const int FramesPerSecond = 60;

    /// <summary>An area may become light or dark this many times per second. These are three flashes with two changes each.</summary>
    const int MaxChanges = 6;

    /// <summary>
    /// While the window hides flashes, an area may change only this many times per second, because the window may have missed a change
    /// between two measurements. With an even lower limit, objects would vanish when a child swipes them back and forth.
    /// </summary>
    const int MaxSafeChanges = MaxChanges - 1;

    /// <summary>
    /// Two areas flash together if they differ in at most this many frames of the last second. When an object passes, it reaches one area
    /// after the other, so they differ in more frames.
    /// </summary>
    const int MaxDifferentFrames = FramesPerSecond / 8;

    /// <summary>Selects the bits of the last 60 frames.</summary>
    public const ulong LastSecondMask = (1UL << FramesPerSecond) - 1;

    /// <summary>The brightness of an area in one frame.</summary>
    /// <param name="IsHarmless">
    /// Whether the area's colour is harmless, such as a very light one. A change between two harmless colours never counts as part of a
    /// flash.
    /// </param>
    public readonly record struct Reading(float Brightness, bool IsHarmless = false);

    /// <summary>One bit for each frame, with the latest frame in the lowest bit. 1 means that the area was light.</summary>
    ulong lightFrames;

    /// <summary>
    /// The brightest value since the area became light, or the darkest one since it became dark. The area becomes dark or light when it
    /// differs enough from this value. At first, any brightness is a new extreme, because the child has seen nothing before.
    /// </summary>
    float extreme = float.PositiveInfinity;

    /// <summary>Whether the area's colour was harmless when its brightness reached <see cref="extreme"/>.</summary>
    bool isExtremeHarmless;

    /// <summary>Number of times that the area became light or dark in the last second.</summary>
    public int Changes
    {
        get
        {
            var previousFrames = lightFrames >> 1;
            var changedFrames = lightFrames ^ previousFrames;
            return BitOperations.PopCount(changedFrames & LastSecondMask);
        }
    }

    /// <summary>Whether the area flashed more than three times in the last second.</summary>
    public bool IsFlashing => Changes > MaxChanges;

    bool IsLight => (lightFrames & 1) != 0;

    /// <summary>Returns whether the area might be flashing if it had this brightness in the next frame.</summary>
    public bool MightFlash(Reading next)
    {
        var nextChanges = Changes + (WouldSwitch(next) ? 1 : 0);
        return nextChanges > MaxSafeChanges;
    }

    /// <summary>Records the area's brightness in the next frame.</summary>
    public void Record(Reading next)
    {
        var hasSwitched = WouldSwitch(next);
        if (hasSwitched || IsNewExtreme(next.Brightness))
        {
            extreme = next.Brightness;
            isExtremeHarmless = next.IsHarmless;
        }
        var isLight = hasSwitched ? !IsLight : IsLight;
        lightFrames = lightFrames << 1 | (isLight ? 1UL : 0);
    }

    /// <summary>Returns whether a light area would become dark with this brightness, or a dark one light.</summary>
    bool WouldSwitch(Reading next)
    {
        var isLargeChange = MathF.Abs(next.Brightness - extreme) >= minChange;
        var isHarmlessChange = next.IsHarmless && isExtremeHarmless;
        return isLargeChange && !isHarmlessChange && !IsNewExtreme(next.Brightness);
    }

    /// <summary>Returns whether a light area becomes even lighter, or a dark one even darker.</summary>
    bool IsNewExtreme(float brightness) => IsLight ? brightness > extreme : brightness < extreme;

    /// <summary>Returns whether both areas flash at almost the same time.</summary>
    public bool FlashesTogetherWith(BrightnessChanges other)
    {
        var differentFrames = BitOperations.PopCount((lightFrames ^ other.lightFrames) & LastSecondMask);
        return differentFrames <= MaxDifferentFrames;
    }
}
