namespace Whale.Runners.FruitJumper;

/// <summary>Pictures of the stump, the faces of the fruit, and the spiked balls.</summary>
static class Props
{
    public const float StumpWidth = 4;
    public const float StumpHeight = 3.2f;

    /// <summary>Emojis in the background, with their widths and positions.</summary>
    public static readonly (string Emoji, float Width, float X, float Y)[] Garden =
    [
        ("deciduous-tree", 4.6f, -9, -1.6f),
        ("evergreen-tree", 3.4f, -6.3f, -2.2f),
        ("deciduous-tree", 3.8f, 6.6f, -2),
        ("evergreen-tree", 4.4f, 9.4f, -1.7f),
        ("sunflower", 1.3f, -4.1f, -4.1f),
        ("mushroom", 1.1f, 3.6f, -4.2f),
        ("sunflower", 1.2f, 4.9f, -4),
        ("mushroom", 0.9f, -7.8f, -4.3f),
        ("tulip", 1, -2.9f, -4.4f),
    ];

    public static readonly Art Stump = Art.Svg(400, 320, """
        <path fill="#9A6236" stroke="#6B3F1E" stroke-width="6" stroke-linejoin="round" d="M18 36L30 220Q28 290 4 330H396Q372 290 370 220L382 36Z"/>
        <path fill="#B57846" d="M46 60L58 330H96L84 60ZM150 66L152 330H180L178 66ZM262 64L256 330H288L296 64Z"/>
        <path fill="#7E4C27" d="M112 130q18 -26 30 4q-10 34 -30 -4ZM312 180q18 -24 28 6q-12 28 -28 -6Z"/>
        <path fill="#5FB84C" d="M8 290Q26 250 44 296Q66 240 86 300L90 330H0ZM392 290Q374 256 356 298Q336 248 318 302L312 330H400Z"/>
        <ellipse cx="200" cy="34" rx="196" ry="32" fill="#F0C98D" stroke="#6B3F1E" stroke-width="6"/>
        <g fill="none" stroke="#CF9C5C" stroke-width="5">
            <ellipse cx="200" cy="34" rx="140" ry="21"/><ellipse cx="200" cy="34" rx="84" ry="12"/><ellipse cx="200" cy="34" rx="32" ry="4"/>
        </g>
        """);

    public static readonly Art HappyFace = Face("""
        <path fill="none" stroke="#22385C" stroke-width="7" stroke-linecap="round" d="M34 62Q50 80 66 62"/>
        <g fill="#FFF"><circle cx="26" cy="36" r="15"/><circle cx="74" cy="36" r="15"/></g>
        <g fill="#22385C"><circle cx="28" cy="37" r="9"/><circle cx="72" cy="37" r="9"/></g>
        <g fill="#FFF"><circle cx="31" cy="33" r="3"/><circle cx="75" cy="33" r="3"/></g>
        """);

    public static readonly Art DizzyFace = Face("""
        <ellipse cx="50" cy="72" rx="12" ry="9" fill="#22385C"/>
        <g fill="#FFF"><circle cx="26" cy="36" r="16"/><circle cx="74" cy="36" r="16"/></g>
        <path stroke="#22385C" stroke-width="6" stroke-linecap="round" d="M18 28L34 44M34 28L18 44M66 28L82 44M82 28L66 44"/>
        """);

    public static readonly Art[] SpikedBalls =
    [
        SpikedBall("#7A4FD0", dark: "#4A2A92"),
        SpikedBall("#D8395F", dark: "#8F1B3A"),
        SpikedBall("#3B5B8C", dark: "#1F3459"),
        SpikedBall("#B0582A", dark: "#6E3212"),
    ];

    /// <summary>Two arrows pointing up, for the double jump.</summary>
    public static readonly Art HighJump = Art.Svg(100, 100, """
        <path fill="none" stroke="#FFF" stroke-width="15" stroke-linecap="round" stroke-linejoin="round" d="M22 48L50 20L78 48M22 82L50 54L78 82"/>
        """);

    /// <summary>Creates a face with pink cheeks.</summary>
    /// <param name="features">SVG code of the eyes and the mouth.</param>
    static Art Face(string features) => Art.Svg(100, 100, $"""
        <g fill="#FF8FA3" opacity="0.8"><ellipse cx="10" cy="58" rx="9" ry="6"/><ellipse cx="90" cy="58" rx="9" ry="6"/></g>
        {features}
        """);

    static Art SpikedBall(string color, string dark)
    {
        var spikes = Enumerable.Range(0, 12).Select(i => $"""<path transform="rotate({i * 30} 80 80)" d="M66 36L80 3L94 36Z"/>""");
        return Art.Svg(160, 160, $"""
            <g fill="{dark}" stroke="#FFF" stroke-width="3" stroke-linejoin="round">{string.Concat(spikes)}</g>
            <circle cx="80" cy="80" r="50" fill="{color}" stroke="{dark}" stroke-width="5"/>
            <path fill="#FFF" opacity="0.25" d="M44 66Q54 40 84 40Q60 52 56 74Z"/>
            <g fill="#FFF"><circle cx="61" cy="76" r="12"/><circle cx="99" cy="76" r="12"/></g>
            <g fill="{dark}"><circle cx="64" cy="78" r="6"/><circle cx="96" cy="78" r="6"/></g>
            <path fill="none" stroke="{dark}" stroke-width="7" stroke-linecap="round" d="M46 56L70 66M114 56L90 66M64 106Q80 94 96 106"/>
            """);
    }
}
