namespace Whale.Runners.StepJumper;

/// <summary>Pictures of the icy sea.</summary>
static class Props
{
    public static readonly Scenery Arctic = Scenery.Meadow with
    {
        FarHillColor = Color.Hex("#C9E6F7"),
        NearHillColor = Color.Hex("#F1FAFF"),
        HillRise = 270,
    };

    public static readonly Art Floe = Art.Svg(175, 110, """
        <path fill="#8CC9EA" stroke="#3E86B8" stroke-width="5" stroke-linejoin="round" d="M8 30L24 76L62 102L116 104L152 78L167 30Z"/>
        <path fill="#FFF" stroke="#3E86B8" stroke-width="5" stroke-linejoin="round" d="M8 30Q6 14 30 12L140 9Q170 12 167 30Q160 46 132 42Q112 56 90 44Q66 58 46 43Q14 46 8 30Z"/>
        <path fill="#D5EEFA" d="M30 26Q80 18 142 25Q120 34 88 31Q54 36 30 26Z"/>
        """);

    static readonly Art Iceberg = Art.Svg(400, 260, """
        <path fill="#D8EEFA" d="M0 260L44 150L92 128L150 20L196 56L250 92L290 70L352 168L400 260Z"/>
        <path fill="#F4FBFF" d="M44 150L92 128L150 20L158 96L122 150L84 172Z M250 92L290 70L304 130L270 142Z"/>
        <path fill="#BBDDF1" d="M150 20L196 56L250 92L240 170L270 260H200L186 150L158 96Z M290 70L352 168L400 260H330L304 130Z"/>
        """);

    /// <summary>Icebergs behind the water, with their widths and positions.</summary>
    public static readonly (Art Look, float Width, float X, float Y)[] Coast =
    [
        (Iceberg, 7, -8, 0.9f),
        (Iceberg, 4, 0, 0.1f),
        (Iceberg, 5.5f, 8.5f, 0.5f),
    ];

    /// <summary>Animals below the surface, with their widths and positions.</summary>
    public static readonly (Art Look, float Width, float X, float Y)[] Fish =
    [
        (Art.Emoji("tropical-fish"), 0.8f, -10, -2.1f),
        (Art.Emoji("seal"), 1.1f, -7, -2.9f),
        (Art.Emoji("fish"), 0.8f, -3.4f, -2.3f),
        (Art.Emoji("turtle"), 1, 0.4f, -2.9f),
        (Art.Emoji("blowfish"), 0.7f, 4, -2.2f),
        (Art.Emoji("squid"), 0.9f, 6, -2.8f),
        (Art.Emoji("octopus"), 0.9f, 9, -2.6f),
        (Art.Emoji("fish"), 0.6f, 12, -2.2f),
    ];

    public static readonly Art OneStepIcon = StepIcon("M37 20L52 10V56", leftFloeX: 22, rightFloeX: 56);
    public static readonly Art TwoStepsIcon = StepIcon("M34 24Q36 10 50 10Q68 12 62 28Q58 36 34 56H66", leftFloeX: 6, rightFloeX: 72);

    /// <summary>Creates the icon of a button: a number above two ice floes.</summary>
    /// <param name="number">SVG path of the number.</param>
    static Art StepIcon(string number, int leftFloeX, int rightFloeX) => Art.Svg(100, 100, $"""
        <path fill="none" stroke="#FFF" stroke-width="13" stroke-linecap="round" stroke-linejoin="round" d="{number}"/>
        <g fill="#FFF">
            <rect x="{leftFloeX}" y="78" width="24" height="14" rx="7"/><rect x="{rightFloeX}" y="78" width="24" height="14" rx="7"/>
        </g>
        """);
}
