namespace Whale.Tests.Flashes;

/// <summary>A small part of what somebody sees. Saturated red counts by itself.</summary>
sealed class ScreenCell
{
    const float LeastChange = 0.1f, LeastRedChange = 1 / 16f;

    /// <summary>Where the darker side of a change is lighter than this, it is no flash.</summary>
    const float Bright = 0.8f;

    public BrightnessChanges Light { get; } = new(LeastChange);
    public BrightnessChanges Red { get; } = new(LeastRedChange);

    /// <param name="light">How much red, green and blue light comes from there.</param>
    public void See(Vector3 light)
    {
        var brightness = Vector3.Dot(light, new(0.2126f, 0.7152f, 0.0722f));
        Light.See(brightness, counts: brightness < Bright);
        Red.See(MathF.Max(0, light.X - light.Y - light.Z), counts: light.X > 0.8f * Vector3.Dot(light, Vector3.One));
    }

    public static Vector3 LightOf(Color color) => new(LightOf(color.R), LightOf(color.G), LightOf(color.B));

    /// <summary>How much light a screen sends for a share of a colour.</summary>
    public static float LightOf(float fraction) => MathF.Pow(fraction, 2.2f);
}
