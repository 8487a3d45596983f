namespace Whale.Tests.Colours;

/// <summary>
/// Calculates with amounts of red, green and blue light. 1 is all the light of this colour that the display can emit.
/// </summary>
static class Light
{
    public static Vector3 Of(Color color) => new(LightOf(color.R), LightOf(color.G), LightOf(color.B));

    static float LightOf(float value) => value <= 0.04045f ? value / 12.92f : MathF.Pow((value + 0.055f) / 1.055f, 2.4f);

    /// <summary>Multiplies light by the matrix with these rows.</summary>
    public static Vector3 Transform(Vector3 light, Vector3 row1, Vector3 row2, Vector3 row3) =>
        new(Vector3.Dot(row1, light), Vector3.Dot(row2, light), Vector3.Dot(row3, light));

    /// <summary>
    /// Returns how different the light of two colours looks: 0 for the same colour, 1 for black and white. Below 0.02, people hardly notice
    /// the difference.
    /// </summary>
    public static float Difference(Vector3 first, Vector3 second) => Vector3.Distance(ToOklab(first), ToOklab(second));

    /// <summary>Converts light to Oklab (Ottosson, 2020). There, colours that look more different are further apart.</summary>
    static Vector3 ToOklab(Vector3 light)
    {
        var lightInCones = Transform(
            light,
            new(0.4122f, 0.5363f, 0.0514f),
            new(0.2119f, 0.6807f, 0.1074f),
            new(0.0883f, 0.2817f, 0.6300f));
        var coneSignals = new Vector3(MathF.Cbrt(lightInCones.X), MathF.Cbrt(lightInCones.Y), MathF.Cbrt(lightInCones.Z));
        return Transform(
            coneSignals,
            new(0.2105f, 0.7936f, -0.0041f),
            new(1.9780f, -2.4286f, 0.4506f),
            new(0.0259f, 0.7828f, -0.8087f));
    }
}
