namespace Whale.TapGames.MoleTapping;

/// <summary>Pictures of the moles and their holes.</summary>
static class Props
{
    public static readonly Art Mole = Brown(OpenEyes);
    public static readonly Art HitMole = Brown(ShutEyes);
    public static readonly Art GoldenMole = Golden(OpenEyes);
    public static readonly Art HitGoldenMole = Golden(ShutEyes);

    public static readonly Art Hole = Art.Svg(145, 60, """
        <ellipse cx="72" cy="32" rx="72" ry="28" fill="#8A5A38"/><ellipse cx="72" cy="28" rx="58" ry="19" fill="#3B2416"/>
        """);

    /// <summary>Front edge of a hole, which covers the mole behind it.</summary>
    public static readonly Art HoleFront = Art.Svg(145, 60, """
        <path fill="#A9724A" d="M0 32A72 28 0 0 0 144 32L130 28A58 19 0 0 1 14 28Z"/>
        <path fill="none" stroke="#C48C60" stroke-width="4" stroke-linecap="round" d="M28 46L36 50M64 54H74M102 50L110 47"/>
        """);

    const string OpenEyes = """
        <g fill="#22385C"><circle cx="38" cy="50" r="6.5"/><circle cx="82" cy="50" r="6.5"/></g><g fill="#FFF"><circle cx="40" cy="48" r="2.4"/><circle cx="84" cy="48" r="2.4"/></g>
        """;

    const string ShutEyes = """<path fill="none" stroke="#22385C" stroke-width="6" stroke-linecap="round" stroke-linejoin="round" d="M30 42L44 50L30 58M90 42L76 50L90 58"/>""";

    static Art Brown(string eyes) => Draw(fur: "#9A6644", edge: "#6B4128", belly: "#D9AE8A", eyes, crown: "");

    static Art Golden(string eyes) => Draw(fur: "#FFC933", edge: "#C98A10", belly: "#FFF0B8", eyes, crown:
        """<path fill="#FF5D7E" stroke="#C42B4B" stroke-width="3" stroke-linejoin="round" d="M38 24L32 2L48 12L60 0L72 12L88 2L82 24Z"/>""");

    /// <param name="eyes">SVG elements that draw the eyes.</param>
    /// <param name="crown">SVG element that draws the crown, or an empty string.</param>
    static Art Draw(string fur, string edge, string belly, string eyes, string crown) => Art.Svg(120, 135, $"""
        <path fill="{fur}" stroke="{edge}" stroke-width="4" d="M10 133V72Q12 18 60 18Q108 18 110 72V133Z"/>
        <ellipse cx="60" cy="112" rx="34" ry="26" fill="{belly}"/><ellipse cx="60" cy="72" rx="30" ry="20" fill="{belly}"/>
        {eyes}
        <ellipse cx="60" cy="62" rx="11" ry="8" fill="#FF7A9C"/><path fill="none" stroke="{edge}" stroke-width="3.5" stroke-linecap="round" d="M60 70V76M48 78Q60 86 72 78"/>
        <path fill="#FFF" stroke="{edge}" stroke-width="2" d="M53 81H67V91Q60 94 53 91Z"/>
        <path fill="#FF9EB5" stroke="{edge}" stroke-width="3" d="M4 108Q4 92 18 94Q32 96 30 110Q28 122 16 122Q4 120 4 108ZM116 108Q116 92 102 94Q88 96 90 110Q92 122 104 122Q116 120 116 108Z"/>
        {crown}
        """);
}
