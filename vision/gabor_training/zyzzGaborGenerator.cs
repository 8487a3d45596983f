namespace Whale.Vision.GaborTraining;

/// <summary>Computes Gabor patches: upright bars that fade away from the middle.</summary>
public static class zyzzGaborGenerator
{
    const float CONTRAST = 0.99f;

    /// <summary>Bars per point in the smallest patch. Larger patches have wider bars, for eyes that see less.</summary>
    const float SPATIAL_FREQUENCY = 0.15f;

    /// <summary>Diameter of the smallest patch in millimetres.</summary>
    const float SmallestDiameterMM = 10;

    public const float MM_TO_PIXEL = 5;

    const float SmallestSide = 8;

    /// <summary>A picture for the size at which it is shown. How far a bar has faded is its opacity too.</summary>
    /// <param name="diameterMM">What the child needs, which says how wide the bars are.</param>
    /// <param name="shownSize">In points of the screen, which may have no room for all of it.</param>
    public static Art GenerateGaborTexture(float diameterMM, float shownSize)
    {
        var side = MathF.Max(SmallestSide, MathF.Round(shownSize));
        var frequency = SPATIAL_FREQUENCY * SmallestDiameterMM / diameterMM;
        var center = side / 2;
        var sigma = 0.3f * center;
        return Art.Formula(side, side, (x, y) =>
        {
            var (dx, dy) = (x - 0.5f - center, side - y - 0.5f - center);
            var envelope = MathF.Exp(-(dx * dx + dy * dy) / (2 * sigma * sigma));
            var grey = 0.5f + 0.5f * CONTRAST * envelope * MathF.Cos(MathF.Tau * frequency * dx);
            return new Color(grey, grey, grey, envelope);
        });
    }
}
