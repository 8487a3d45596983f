namespace Whale.LinePuzzles.PairLinking;

static class Props
{
    static readonly string[] AnimalNames =
    [
        "cat-face", "dog-face", "rabbit-face", "panda", "tiger-face", "cow-face",
        "pig-face", "frog", "monkey-face", "fox", "penguin", "chicken",
    ];

    /// <summary>Twelve animals that are easy to tell apart.</summary>
    public static readonly Art[] Animals = [.. AnimalNames.Select(Art.Emoji)];

    /// <summary>The disc on which an animal stands, so that it is visible on any background.</summary>
    public static readonly Art Disc = Art.Svg(100, 100, """
        <circle cx="50" cy="53" r="47" fill="#2B5A3A" opacity="0.45"/>
        <circle cx="50" cy="47" r="47" fill="#FFF"/><circle cx="50" cy="47" r="41" fill="#FFF3D1"/>
        """);

    /// <summary>Decorates the meadow.</summary>
    public static readonly Art Daisy = Art.Svg(100, 100, """
        <path stroke="#FFF" stroke-width="17" stroke-linecap="round" d="M50 14V86M14 50H86M25 25L75 75M75 25L25 75"/>
        <circle cx="50" cy="50" r="15" fill="#FFD23F"/>
        """);

    /// <summary>Eight petals around the disc on which an animal stands.</summary>
    public static readonly Art Petals = Art.Svg(100, 100, $"""
        <g fill="#FF70A5" stroke="#FFF" stroke-width="2.5">{string.Concat(Enumerable.Range(0, 8).Select(Petal))}</g>
        """);

    static string Petal(int index) => $"""<circle cx="50" cy="16" r="14" transform="rotate({index * 45} 50 50)"/>""";
}
