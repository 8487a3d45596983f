namespace Whale.MatchPuzzles.SpecialMatch;

static class Props
{
    /// <summary>The animals, and the colours of the balls on which they are drawn.</summary>
    public static readonly (Art Animal, Color BallColor)[] Kinds =
    [
        Kind("frog", "#FFE98A"),
        Kind("pig-face", "#8A5BD6"),
        Kind("panda", "#FF7D74"),
        Kind("fox", "#2F4C8F"),
        Kind("hatching-chick", "#38A9F4"),
        Kind("koala", "#6CC24A"),
    ];

    /// <summary>Pictures of the special tiles. Indexed by <see cref="SpecialType"/>.</summary>
    public static readonly Art[] Specials = [Art.Emoji("bomb"), Arrows(angle: 0), Arrows(angle: 90)];

    static (Art, Color) Kind(string animal, string ballColor) => (Art.Emoji(animal), Color.Hex(ballColor));

    /// <summary>Returns a ball with a double arrow, used for the tile that clears a row or a column.</summary>
    static Art Arrows(int angle) => Art.Svg(100, 100, $"""
        <circle cx="50" cy="53" r="45" fill="#C23B00"/>
        <circle cx="50" cy="48" r="45" fill="#FF8A1F"/>
        <circle cx="50" cy="48" r="36" fill="#FFD23F"/>
        <g transform="rotate({angle} 50 48)">
            <path d="M 8 48 L 32 26 V 41 H 68 V 26 L 92 48 L 68 70 V 55 H 32 V 70 Z" fill="#FFFFFF" stroke="#C23B00" stroke-width="5" stroke-linejoin="round"/>
        </g>
        """);
}
