namespace Whale.Vision.GaborTraining;

/// <summary>Generates Gabor patches: vertical bars that fade out from the middle.</summary>
public static class zyzzGaborGenerator
{
    const float CONTRAST = 0.99f;

    /// <summary>Cycles per screen point in the smallest Gabor patch. Larger patches have a lower frequency.</summary>
    const float SPATIAL_FREQUENCY = 0.15f;

    /// <summary>Diameter of the smallest patch in millimetres.</summary>
    const float MinDiameterMM = 10;

    /// <summary>Screen points per millimetre of a patch's intended diameter. This scale is the same on every display.</summary>
    public const float MM_TO_PIXEL = 5;

    /// <summary>Width and height of the smallest texture in points.</summary>
    const float MinTextureSize = 8;

    /// <summary>Creates a Gabor patch: a round pattern of bars that fades out towards its edge.</summary>
    /// <param name="diameterMM">Intended diameter in millimetres. Larger patches have wider bars.</param>
    /// <param name="shownSize">Diameter on the screen in points. It can differ from the intended one, so that all patches fit.</param>
    public static Art GenerateGaborTexture(float diameterMM, float shownSize)
    {
        var size = MathF.Max(MinTextureSize, MathF.Round(shownSize));
        var frequency = SPATIAL_FREQUENCY * MinDiameterMM / diameterMM;
        var center = size / 2;
        var sigma = 0.3f * center;
        return Art.Formula(size, size, ColorAt);

        // Multiplies a cosine wave by a Gaussian envelope. The envelope is also the opacity. The position is the middle of a pixel.
        Color ColorAt(float x, float y)
        {
            // Counts whole pixels from the lower left corner, so that the wave is highest exactly on a pixel.
            var offsetX = x - 0.5f - center;
            var offsetY = size - y - 0.5f - center;
            var envelope = MathF.Exp(-(offsetX * offsetX + offsetY * offsetY) / (2 * sigma * sigma));
            var grey = 0.5f + 0.5f * CONTRAST * envelope * MathF.Cos(MathF.Tau * frequency * offsetX);
            return new Color(grey, grey, grey, envelope);
        }
    }
}
