namespace Whale.Tests.Games;

/// <summary>Typical cheap red and blue glasses. Each lens also lets a little light of the other eye's colour through.</summary>
static class CheapGlasses
{
    // Light of the display's full red, green and blue behind each lens, in candelas per square metre.
    static readonly Vector3 LightBehindRedLens = new(20.4f, 1.4f, 0.07f);
    static readonly Vector3 LightBehindBlueLens = new(0.35f, 6.5f, 4.6f);

    // Light that a black display reflects in a lit room, behind each lens, in the same unit.
    const float ReflectionBehindRedLens = 0.09f;
    const float ReflectionBehindBlueLens = 0.05f;

    /// <summary>Returns how much light of a colour on the display reaches this eye, in candelas per square metre.</summary>
    public static float LightAt(Eye eye, Color color)
    {
        const float gamma = 2.2f;
        var light = new Vector3(MathF.Pow(color.R, gamma), MathF.Pow(color.G, gamma), MathF.Pow(color.B, gamma));
        return eye == Eye.Left
            ? Vector3.Dot(LightBehindBlueLens, light) + ReflectionBehindBlueLens
            : Vector3.Dot(LightBehindRedLens, light) + ReflectionBehindRedLens;
    }
}
