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

    /// <summary>Returns how different two colours look to these people. See <see cref="Light.Difference"/>.</summary>
    public float Difference(Color first, Color second) => Light.Difference(See(first), See(second));

    Vector3 See(Color color)
    {
        var seenLight = Light.Transform(Light.Of(color), Red, Green, Blue);
        return Vector3.Clamp(seenLight, Vector3.Zero, Vector3.One);
    }
}
