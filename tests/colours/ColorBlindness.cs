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

    /// <summary>Returns how different two colours look to these people. See <see cref="LabColor.Difference"/>.</summary>
    public double Difference(Color first, Color second) => LabColor.Difference(See(first), See(second));

    LabColor See(Color color)
    {
        var light = new Vector3(LightOf(color.R), LightOf(color.G), LightOf(color.B));
        var seenLight = new Vector3(Vector3.Dot(Red, light), Vector3.Dot(Green, light), Vector3.Dot(Blue, light));
        return LabColor.FromLinear(Vector3.Clamp(seenLight, Vector3.Zero, Vector3.One));
    }

    /// <summary>Returns the amount of light, from 0 to 1, that a display emits for a value of a colour channel.</summary>
    static float LightOf(float value) => value <= 0.04045f ? value / 12.92f : MathF.Pow((value + 0.055f) / 1.055f, 2.4f);
}
