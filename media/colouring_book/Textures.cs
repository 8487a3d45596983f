namespace Whale.Media.ColouringBook;

/// <summary>Textures for the lines that the tools draw.</summary>
static class Textures
{
    const int Length = 128, Height = 16;

    static readonly Dice Dice = new(1);

    static readonly float[] Hairs = [0.4f, .. Enumerable.Range(0, Height - 2).Select(_ => Dice.Range(0.75f, 1)), 0.4f];

    static readonly Art Brush = Make((_, y) => Hairs[y]);

    /// <summary>Texture of a wax crayon, with fewer grains towards the edges.</summary>
    static readonly Art Crayon = Make((_, y) => Dice.Chance(MathF.Min(0.85f, Math.Min(y + 1, Height - y) * 0.25f)) ? 1 : 0.2f);

    /// <summary>Returns the line texture or the emoji with this name. Null if the name is empty.</summary>
    public static Art? Find(string name) => name switch
    {
        "" => null,
        "brush" => Brush,
        "crayon" => Crayon,
        _ => Art.Emoji(name),
    };

    static Art Make(Func<int, int, float> thickness) =>
        Art.Pixels(Length, Height, (x, y) => Color.White.WithAlpha(thickness(x, y)), isSmooth: true);
}
