namespace Whale.Runners.HeroDash;

/// <summary>Pictures of the hero and the obstacles. An obstacle's shape shows how to get past it.</summary>
static class Props
{
    /// <summary>A blue dolphin with a red cape and a yellow mask.</summary>
    public static readonly Art Hero = Art.Svg(260, 150, """
        <path fill="#FF4B5C" stroke="#A81E3A" stroke-width="5" stroke-linejoin="round" d="M150 40Q90 20 14 34Q34 50 22 66Q40 74 34 94Q90 84 150 84Z"/>
        <path fill="#2E8BE6" stroke="#174E96" stroke-width="5" stroke-linejoin="round" d="M52 96L18 128L56 124L74 144L84 106Z"/>
        <path fill="#2E8BE6" stroke="#174E96" stroke-width="5" stroke-linejoin="round" d="M130 36Q128 10 98 4Q108 24 104 42Z"/>
        <path fill="#3FA2FF" stroke="#174E96" stroke-width="5" stroke-linejoin="round" d="M56 106Q70 44 146 34Q196 30 214 62L250 72Q256 80 248 86L212 92Q190 122 130 122Q84 122 56 106Z"/>
        <path fill="#E4F4FF" d="M84 112Q132 96 210 90Q188 118 132 118Q104 118 84 112Z"/>
        <path fill="#2E8BE6" stroke="#174E96" stroke-width="5" stroke-linejoin="round" d="M134 100Q128 130 104 138Q106 116 114 98Z"/>
        <path fill="#FFD23F" stroke="#B57A00" stroke-width="4" stroke-linejoin="round" d="M150 50Q186 40 208 56Q206 74 186 74Q172 66 158 72Q148 64 150 50Z"/>
        <circle cx="187" cy="59" r="9" fill="#FFF"/><circle cx="190" cy="60" r="5.5" fill="#12213F"/>
        <path fill="none" stroke="#174E96" stroke-width="4" stroke-linecap="round" d="M214 84Q228 84 246 79"/>
        """);

    public static readonly Art Rock = Art.Svg(240, 500, """
        <path fill="#7D7A8C" stroke="#4B475C" stroke-width="7" stroke-linejoin="round" d="M30 500L18 300L44 120L84 34L132 12L176 50L206 150L226 320L214 500Z"/>
        <path fill="#9D9AAD" d="M50 300L70 130L96 56L132 22L124 120L92 210L84 330Z"/>
        <path fill="#636074" d="M176 60L200 156L218 320L206 496H150L172 330L160 190Z"/>
        <path fill="#5DBB5A" stroke="#2F7E3C" stroke-width="5" stroke-linejoin="round" d="M64 76L86 32L132 10L178 50L188 84Q170 70 160 92Q146 66 128 88Q112 62 96 90Q82 64 64 76Z"/>
        """);

    /// <summary>Extends a rock to the bottom of the window, even if the window is tall.</summary>
    public static readonly Art RockFoot = Art.Svg(240, 600, """
        <path fill="#7D7A8C" d="M30 0H214L222 300L232 600H8L20 260Z"/>
        <path fill="#9D9AAD" d="M52 0H84L78 280L70 600H30L44 260Z"/>
        <path fill="#636074" d="M206 0H150L158 300L166 600H226L216 300Z"/>
        <path fill="none" stroke="#4B475C" stroke-width="7" stroke-linejoin="round" d="M30 0L20 260L8 600M214 0L222 300L232 600"/>
        """);

    public static readonly Art Buoy = Art.Svg(190, 560, """
        <path fill="#FFE27A" opacity="0.45" d="M95 4L30 20L8 70L30 96H160L182 70L160 20Z"/>
        <path fill="#FFD23F" stroke="#B57A00" stroke-width="6" stroke-linejoin="round" d="M66 90V50Q66 22 95 22Q124 22 124 50V90Z"/>
        <path fill="#FFF" stroke="#A82840" stroke-width="7" stroke-linejoin="round" d="M58 92H132L150 500H40Z"/>
        <path fill="#FF4B5C" d="M60 150H130L134 226H57ZM53 302H137L141 378H50ZM46 446H145L148 496H43Z"/>
        <path fill="#FF9F2E" stroke="#A85A10" stroke-width="7" stroke-linejoin="round" d="M20 486H170Q186 490 184 512Q178 548 140 552H50Q12 548 6 512Q4 490 20 486Z"/>
        <path fill="#FFF" d="M48 490H78L74 548H50ZM112 490H142L140 548H116Z"/>
        """);

    public static readonly Art Ice = Art.Svg(220, 960, """
        <path fill="#BDEBFF" stroke="#4FA3D6" stroke-width="8" stroke-linejoin="round" d="M20 960L10 640L30 330L16 120L60 24L120 6L176 40L206 160L190 420L212 700L200 960Z"/>
        <path fill="#E9FAFF" d="M34 640L52 330L38 130L74 40L114 22L90 200L104 420L76 680L84 950H36Z"/>
        <path fill="none" stroke="#4FA3D6" stroke-width="7" stroke-linecap="round" stroke-linejoin="round" d="M120 120L146 190L118 250L160 320M132 420L100 500L140 560L112 640L150 720M70 300L110 340"/>
        """);

    /// <summary>Animals below the surface, with their widths and positions.</summary>
    public static readonly (Art Look, float Width, float X, float Y)[] Fish =
    [
        (Art.Emoji("squid"), 1.3f, -15, -3.4f),
        (Art.Emoji("tropical-fish"), 1, -9, -2),
        (Art.Emoji("turtle"), 1.4f, -3, -3),
        (Art.Emoji("blowfish"), 1.1f, 3, -3.5f),
        (Art.Emoji("fish"), 1, 8, -2.3f),
        (Art.Emoji("octopus"), 1.3f, 14, -3.2f),
    ];

    /// <summary>Two arrows pointing ahead, for the dash.</summary>
    public static readonly Art Dash = Art.Svg(100, 100, """
        <path fill="none" stroke="#FFF" stroke-width="15" stroke-linecap="round" stroke-linejoin="round" d="M22 22L50 50L22 78M54 22L82 50L54 78"/>
        """);
}
