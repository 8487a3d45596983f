namespace Whale.Jumps.SlashDots;

static class Props
{
    public static readonly Fruit[] Fruits =
    [
        FruitOf(peel: "#FF9A2E", shade: "#E87A12", flesh: "#FFC56B", stones: "#FFF0D0"),
        FruitOf(peel: "#FF5A4A", shade: "#D93A30", flesh: "#FFF3D6", stones: "#5B3A2E"),
        FruitOf(peel: "#FFD23F", shade: "#E5AE14", flesh: "#FFF3B0", stones: "#FFFFFF"),
        FruitOf(peel: "#FF6F9F", shade: "#E0487F", flesh: "#FFD0DF", stones: "#A32B58"),
        FruitOf(peel: "#A97BFF", shade: "#8153DB", flesh: "#E2D2FF", stones: "#5A34C4"),
    ];

    public static readonly Art Thorn = Art.Svg(100, 100, """
        <path fill="#33264D" stroke="#FFF" stroke-width="4" stroke-linejoin="round" d="M50 2L59 18L74 9L76 27L94 27L86 43L98 55L81 62L84 80L66 78L57 96L46 81L29 91L27 73L8 71L18 56L3 43L20 37L18 18L36 22Z"/>
        <path fill="#FF3B5C" d="M26 38L47 48Q44 58 36 57Q27 55 26 38ZM74 38L53 48Q56 58 64 57Q73 55 74 38Z"/>
        <path fill="none" stroke="#FF3B5C" stroke-width="5" stroke-linecap="round" d="M36 74Q50 64 64 74"/>
        """);

    /// <summary>A sliced melon with its seeds. The kitten runs around it.</summary>
    public static readonly Art Melon = Art.Svg(400, 400, """
        <circle cx="200" cy="200" r="198" fill="#3E8E41"/><circle cx="200" cy="200" r="184" fill="#6CC644"/><circle cx="200" cy="200" r="170" fill="#F4FBD0"/>
        <circle cx="200" cy="200" r="156" fill="#FF6B6B"/><circle cx="200" cy="200" r="110" fill="#FF8585"/>
        <g fill="#5B2A3A"><ellipse cx="200" cy="86" rx="9" ry="15"/><ellipse cx="200" cy="314" rx="9" ry="15"/><ellipse cx="86" cy="200" rx="15" ry="9"/><ellipse cx="314" cy="200" rx="15" ry="9"/>
        <g transform="rotate(45 200 200)"><ellipse cx="200" cy="86" rx="9" ry="15"/><ellipse cx="200" cy="314" rx="9" ry="15"/><ellipse cx="86" cy="200" rx="15" ry="9"/><ellipse cx="314" cy="200" rx="15" ry="9"/></g></g>
        """);

    public static readonly Art Sword = Art.Svg(100, 100, """
        <path fill="#EAF4FF" stroke="#6B83A8" stroke-width="4" stroke-linejoin="round" d="M30 60L86 8L94 6L92 14L40 70Z"/>
        <path stroke="#FFB02E" stroke-width="11" stroke-linecap="round" d="M22 52L48 78"/><path stroke="#9B4A2E" stroke-width="12" stroke-linecap="round" d="M30 70L12 88"/>
        """);

    public static readonly Art Slash = Art.Svg(100, 100, """
        <path fill="#FFF" d="M4 72Q50 2 96 30Q52 22 4 72Z"/><path fill="#FFE066" opacity="0.8" d="M14 64Q50 14 88 30Q52 28 14 64Z"/>
        """);

    public static readonly Color TwigColor = Color.Hex("#8A5A38");

    /// <summary>The post that carries the melon. It is long enough to reach the grass in any window.</summary>
    public static readonly Art Post = Art.Svg(160, 2000, """
        <rect x="26" width="108" height="2000" fill="#B9794A"/><rect x="26" width="34" height="2000" fill="#D9A06C"/><rect x="112" width="22" height="2000" fill="#8A5A38"/>
        <path fill="none" stroke="#8A5A38" stroke-width="7" stroke-linecap="round" d="M80 300V420M92 700V780M76 1000V1130M94 1400V1500"/>
        """);

    /// <summary>Emojis in the orchard, with their widths and positions.</summary>
    public static readonly (string Emoji, float Width, float X, float Y)[] Orchard =
    [
        ("deciduous-tree", 10, -21.5f, -1.2f),
        ("evergreen-tree", 7, -14.6f, -2.6f),
        ("deciduous-tree", 8, 15.4f, -2.2f),
        ("deciduous-tree", 11, 22.6f, -0.8f),
        ("sunflower", 3, -11.6f, -8.6f),
        ("mushroom", 2.4f, 11.4f, -9.4f),
        ("tulip", 2.4f, 8.8f, -9),
        ("basket", 3.4f, 17.6f, -9.2f),
    ];

    /// <summary>A disc that grows after a failure, until it covers the whole screen.</summary>
    public static readonly Art Curtain = Art.Svg(100, 100, """<circle cx="50" cy="50" r="50" fill="#3E8E41"/>""");

    static Fruit FruitOf(string peel, string shade, string flesh, string stones) => new(
        Whole: Art.Svg(100, 100, $"""
            <circle cx="50" cy="54" r="45" fill="{shade}"/><circle cx="49" cy="52" r="42" fill="{peel}"/>
            <ellipse cx="32" cy="36" rx="12" ry="8" fill="#FFF" opacity="0.6" transform="rotate(-35 32 36)"/>
            <path stroke="#7A4A2A" stroke-width="6" stroke-linecap="round" d="M50 16Q50 8 54 4"/><path fill="#3E9A3A" d="M54 12Q66 -2 82 6Q74 20 54 12Z"/>
            """),
        Half: Art.Svg(100, 100, $"""
            <path fill="{shade}" d="M50 9A45 45 0 0 1 50 99Z"/><path fill="{flesh}" d="M50 17A37 37 0 0 1 50 91Z"/>
            <g fill="{stones}"><ellipse cx="62" cy="38" rx="4" ry="7"/><ellipse cx="70" cy="54" rx="7" ry="4"/><ellipse cx="62" cy="70" rx="4" ry="7"/></g>
            """),
        Juice: Color.Hex(flesh));
}
