namespace Whale.Tests.Colours;

/// <summary>
/// Shows colours as colour-blind people see them, who lack one kind of cones. The numbers are from Machado, Oliveira and Fernandes (2009).
/// </summary>
/// <param name="Red">How much red, green and blue light contribute to the red that these people see.</param>
/// <param name="Green">The same for green.</param>
/// <param name="Blue">The same for blue.</param>
sealed record ColorBlindness(string Name, Vector3 Red, Vector3 Green, Vector3 Blue)
{
    /// <summary>The two most common kinds. Both make it hard to tell red from green.</summary>
    public static readonly ColorBlindness[] All =
    [
        new("deuteranopia", new(0.367f, 0.861f, -0.228f), new(0.280f, 0.673f, 0.047f), new(-0.012f, 0.043f, 0.969f)),
        new("protanopia", new(0.152f, 1.053f, -0.205f), new(0.115f, 0.786f, 0.099f), new(-0.004f, -0.048f, 1.052f)),
    ];

    /// <summary>Returns how different two colours look to these people: 0 for the same colour, 1 for black and white.</summary>
    public float Difference(Color first, Color second) => Vector3.Distance(ToOklab(See(first)), ToOklab(See(second)));

    /// <summary>Returns the red, green and blue light that these people see, each from 0 to 1.</summary>
    Vector3 See(Color color)
    {
        var light = new Vector3(LightOf(color.R), LightOf(color.G), LightOf(color.B));
        return Vector3.Clamp(Transform(light, Red, Green, Blue), Vector3.Zero, Vector3.One);
    }

    /// <summary>Returns the amount of light, from 0 to 1, that a display emits for a value of a colour channel.</summary>
    static float LightOf(float value) => value <= 0.04045f ? value / 12.92f : MathF.Pow((value + 0.055f) / 1.055f, 2.4f);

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

    /// <summary>Multiplies a vector by the matrix with these rows.</summary>
    static Vector3 Transform(Vector3 vector, Vector3 row1, Vector3 row2, Vector3 row3) =>
        new(Vector3.Dot(row1, vector), Vector3.Dot(row2, vector), Vector3.Dot(row3, vector));
}
