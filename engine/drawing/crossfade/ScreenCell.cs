namespace Whale.Engine;

/// <summary>Records how the brightness of a small area of the window changes. Flashes in saturated red are counted separately.</summary>
/// <param name="sensitivity">Above 1, smaller changes count, too.</param>
public sealed class ScreenCell(float sensitivity = 1)
{
    // The window is divided into this many columns and rows of cells.
    public const int Columns = 48;
    public const int Rows = 27;

    /// <summary>Number of all cells. Their indices run row by row from the upper left corner.</summary>
    public const int Count = Columns * Rows;

    /// <summary>Width and height of a ten-degree visual field, in cells, on a 24-inch display that is viewed from half a metre.</summary>
    public const int FieldCells = 8;

    /// <summary>Smallest change in brightness that counts, as a fraction of the range from black to white.</summary>
    const float MinBrightnessChange = 0.1f;

    /// <summary>Smallest change in redness that counts. Redness is red minus green and blue, from 0 to 1.</summary>
    const float MinRednessChange = 1 / 16f;

    /// <summary>A change between two colours isn't a flash if both are at least this bright.</summary>
    const float HarmlessBrightness = 0.8f;

    /// <summary>A red is saturated if it makes up at least this fraction of the colour.</summary>
    const float SaturatedFraction = 0.8f;

    /// <summary>Exponent that converts a colour value to light.</summary>
    const float Gamma = 2.2f;

    /// <summary>How much red, green and blue contribute to the brightness of a colour.</summary>
    static readonly Vector3 BrightnessWeights = new(0.2126f, 0.7152f, 0.0722f);

    /// <summary>How the brightness has changed in the last second.</summary>
    public BrightnessChanges Light { get; } = new(MinBrightnessChange / sensitivity);

    /// <summary>How the redness has changed in the last second.</summary>
    public BrightnessChanges Red { get; } = new(MinRednessChange / sensitivity);

    /// <summary>Returns the indices of a cell and of all others that are at most this many columns and rows away from it.</summary>
    public static IEnumerable<int> IndicesAround(int index, int distance)
    {
        var (row, column) = Math.DivRem(index, Columns);
        var firstRow = Math.Max(0, row - distance);
        var lastRow = Math.Min(row + distance, Rows - 1);
        var firstColumn = Math.Max(0, column - distance);
        var lastColumn = Math.Min(column + distance, Columns - 1);
        for (var y = firstRow; y <= lastRow; y++)
        {
            for (var x = firstColumn; x <= lastColumn; x++) yield return y * Columns + x;
        }
    }

    /// <summary>
    /// Returns the area of a cell in the window, whose lower left corner is (0, 0) and whose upper right corner is (1, 1).
    /// </summary>
    public static Rect AreaOf(int index)
    {
        var (row, column) = Math.DivRem(index, Columns);
        var size = Vector2.One / new Vector2(Columns, Rows);
        var bottomLeft = new Vector2(column, Rows - 1 - row) * size;
        return new(bottomLeft, bottomLeft + size);
    }

    /// <param name="linearColor">Mean colour of the area in linear RGB.</param>
    public void Record(Vector3 linearColor)
    {
        Light.Record(BrightnessOf(linearColor));
        Red.Record(RednessOf(linearColor));
    }

    public static BrightnessChanges.Reading BrightnessOf(Vector3 linearColor)
    {
        var brightness = Vector3.Dot(linearColor, BrightnessWeights);
        return new(brightness, IsHarmless: brightness >= HarmlessBrightness);
    }

    public static BrightnessChanges.Reading RednessOf(Vector3 linearColor)
    {
        var redness = MathF.Max(0, linearColor.X - linearColor.Y - linearColor.Z);
        var sum = Vector3.Dot(linearColor, Vector3.One);
        var isSaturatedRed = linearColor.X > SaturatedFraction * sum;
        return new(redness, IsHarmless: !isSaturatedRed);
    }

    /// <summary>Returns the colour of an area that is partly covered by another picture. Both colours are linear.</summary>
    public static Vector3 Blend(Vector3 color, Vector3 cover, float opacity)
    {
        if (opacity == 0) return color;
        var red = Blend(color.X, cover.X, opacity);
        var green = Blend(color.Y, cover.Y, opacity);
        var blue = Blend(color.Z, cover.Z, opacity);
        return new(red, green, blue);
    }

    /// <summary>Blends the colour values of two lights, as the graphics card does.</summary>
    static float Blend(float light, float cover, float opacity)
    {
        var colorValue = float.Lerp(MathF.Pow(light, 1 / Gamma), MathF.Pow(cover, 1 / Gamma), opacity);
        return LightOf(colorValue);
    }

    public static Vector3 LightOf(Color color) => new(LightOf(color.R), LightOf(color.G), LightOf(color.B));

    /// <summary>Converts a colour value to linear light. Both are between 0 and 1.</summary>
    public static float LightOf(float colorValue) => MathF.Pow(colorValue, Gamma);
}
