namespace Whale.Tests.Colours;

/// <summary>Typical cheap red and blue glasses. Each lens also lets a little light of the other colours through.</summary>
static class CheapGlasses
{
    // Fractions of the display's red, green and blue light that each lens lets through.
    static readonly Vector3 RedLens = new(1, 0.02f, 0.01f);
    static readonly Vector3 BlueLens = new(0.025f, 0.14f, 1);

    /// <summary>White light that a display reflects in a lit room.</summary>
    static readonly Vector3 RoomLight = new(0.0044f);

    /// <summary>Returns how different two colours look to this eye. See <see cref="Light.Difference"/>.</summary>
    public static float Difference(Eye eye, Color first, Color second) => Light.Difference(See(eye, first), See(eye, second));

    static Vector3 See(Eye eye, Color color)
    {
        var lens = eye == Eye.Left ? BlueLens : RedLens;
        return lens * (Light.Of(color) + RoomLight);
    }
}
