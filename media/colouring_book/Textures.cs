namespace Whale.Media.ColouringBook;

/// <summary>Textures for the lines that the tools draw.</summary>
static class Textures
{
    /// <summary>Length of a texture along the line, in pixels.</summary>
    const int Length = 128;

    /// <summary>Height of a texture across the line, in pixels.</summary>
    const int Height = 16;

    static readonly Dice Dice = new(seed: 1);

    /// <summary>Opacity of each hair of the brush. The hairs at both edges leave less paint.</summary>
    static readonly float[] HairOpacities = [0.4f, .. Enumerable.Range(0, Height - 2).Select(_ => Dice.Range(0.75f, 1)), 0.4f];

    static readonly Art Brush = CreateTexture((_, y) => HairOpacities[y]);

    /// <summary>Texture of a wax crayon, with fewer grains towards the edges.</summary>
    static readonly Art Crayon = CreateTexture((_, y) =>
    {
        var rowsFromEdge = Math.Min(y + 1, Height - y);
        var grainChance = MathF.Min(0.85f, rowsFromEdge * 0.25f);
        return Dice.Chance(grainChance) ? 1 : 0.2f;
    });

    /// <summary>Returns the line texture or the emoji with this name. Null if the name is empty.</summary>
    public static Art? Find(string name) => name switch
    {
        "" => null,
        "brush" => Brush,
        "crayon" => Crayon,
        _ => Art.Emoji(name),
    };

    static Art CreateTexture(Func<int, int, float> opacityAt) =>
        Art.Pixels(Length, Height, (x, y) => Color.White.WithAlpha(opacityAt(x, y)), isSmooth: true);
}
