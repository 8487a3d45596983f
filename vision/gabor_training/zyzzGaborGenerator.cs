namespace Whale.Vision.GaborTraining;

/// <summary>Computes Gabor patches: upright bars that fade away from the middle.</summary>
public static class zyzzGaborGenerator
{
    const float CONTRAST = 0.99f;

    /// <summary>Bars in a picture pixel.</summary>
    const float SPATIAL_FREQUENCY = 0.15f;

    public const float MM_TO_PIXEL = 5;

    const float SmallestSide = 8;

    /// <summary>A picture with a pixel for each point of the screen. How far a bar has faded is its opacity too.</summary>
    public static Art GenerateGaborTexture(float diameterMM)
    {
        var side = MathF.Max(SmallestSide, MathF.Round(diameterMM * MM_TO_PIXEL));
        var centre = side / 2;
        var sigma = 0.3f * centre;
        return Art.Formula(side, side, (x, y) =>
        {
            var (dx, dy) = (x - 0.5f - centre, side - y - 0.5f - centre);
            var envelope = MathF.Exp(-(dx * dx + dy * dy) / (2 * sigma * sigma));
            var grey = 0.5f + 0.5f * CONTRAST * envelope * MathF.Cos(MathF.Tau * SPATIAL_FREQUENCY * dx);
            return new Color(grey, grey, grey, envelope);
        });
    }
}
