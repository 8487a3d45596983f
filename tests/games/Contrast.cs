namespace Whale.Tests.Games;

/// <summary>Measures how clearly two colours differ in brightness.</summary>
static class Contrast
{
    /// <summary>
    /// Returns the contrast ratio of the Web Content Accessibility Guidelines: from 1 for equal brightness to 21 for black and white.
    /// </summary>
    public static float Between(Color first, Color second)
    {
        const float reflectedLight = 0.05f; // so that black isn't completely black
        var brighter = MathF.Max(LuminanceOf(first), LuminanceOf(second));
        var darker = MathF.Min(LuminanceOf(first), LuminanceOf(second));
        return (brighter + reflectedLight) / (darker + reflectedLight);
    }

    /// <summary>Returns how bright a colour looks, from 0 to 1.</summary>
    public static float LuminanceOf(Color color)
    {
        const float gamma = 2.2f;
        // The eye is most sensitive to green, and least to blue.
        return MathF.Pow(color.R, gamma) * 0.2126f + MathF.Pow(color.G, gamma) * 0.7152f + MathF.Pow(color.B, gamma) * 0.0722f;
    }
}
