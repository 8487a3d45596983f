namespace Whale.Tests.Flashes;

/// <summary>A small area of the window as an eye sees it. Changes in saturated red are counted separately.</summary>
sealed class ScreenCell
{
    const float LeastChange = 0.1f, LeastRedChange = 1 / 16f;

    /// <summary>A change is a flash only if its darker side is darker than this.</summary>
    const float Bright = 0.8f;

    public BrightnessChanges Light { get; } = new(LeastChange);
    public BrightnessChanges Red { get; } = new(LeastRedChange);

    /// <param name="light">Red, green and blue light that comes from this area.</param>
    public void See(Vector3 light)
    {
        var brightness = Vector3.Dot(light, new(0.2126f, 0.7152f, 0.0722f));
        Light.See(brightness, counts: brightness < Bright);
        Red.See(MathF.Max(0, light.X - light.Y - light.Z), counts: light.X > 0.8f * Vector3.Dot(light, Vector3.One));
    }

    public static Vector3 LightOf(Color color) => new(LightOf(color.R), LightOf(color.G), LightOf(color.B));

    /// <summary>Returns how much light a display emits for a colour value between 0 and 1.</summary>
    public static float LightOf(float fraction) => MathF.Pow(fraction, 2.2f);
}
