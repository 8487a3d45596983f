namespace Whale.Tests.Flashes;

/// <summary>Records how the brightness of a small area of the window changes. Flashes in saturated red are counted separately.</summary>
sealed class ScreenCell
{
    const float MinChange = 0.1f, MinRedChange = 1 / 16f;

    /// <summary>A change between two colours that are both brighter than this isn't a flash.</summary>
    const float Bright = 0.8f;

    public BrightnessChanges Light { get; } = new(MinChange);
    public BrightnessChanges Red { get; } = new(MinRedChange);

    /// <param name="light">Mean colour of the area in linear RGB.</param>
    public void See(Vector3 light)
    {
        var brightness = Vector3.Dot(light, new(0.2126f, 0.7152f, 0.0722f));
        Light.See(brightness, counts: brightness < Bright);
        Red.See(MathF.Max(0, light.X - light.Y - light.Z), counts: light.X > 0.8f * Vector3.Dot(light, Vector3.One));
    }

    public static Vector3 LightOf(Color color) => new(LightOf(color.R), LightOf(color.G), LightOf(color.B));

    /// <summary>Converts a colour value to linear light. Both are between 0 and 1.</summary>
    public static float LightOf(float fraction) => MathF.Pow(fraction, 2.2f);
}
