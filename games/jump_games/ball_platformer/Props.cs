namespace Whale.Jumps.BallPlatformer;

static class Props
{
    public static readonly Art Ball = Art.Svg(100, 100, """
        <circle cx="50" cy="50" r="48" fill="#C92E42"/><circle cx="50" cy="50" r="44" fill="#FF4D5E"/>
        <path fill="#FFD23F" d="M12 28A44 44 0 0 1 30 11L88 72A44 44 0 0 1 70 89Z"/>
        <circle cx="36" cy="46" r="10" fill="#FFF"/><circle cx="64" cy="46" r="10" fill="#FFF"/><circle cx="38" cy="47" r="5" fill="#22385C"/><circle cx="66" cy="47" r="5" fill="#22385C"/>
        <path fill="none" stroke="#22385C" stroke-width="5" stroke-linecap="round" d="M38 66Q50 76 62 66"/>
        """);

    public static readonly Art OpenDoor = Door("""<path fill="#FFF3B0" d="M22 160V58A28 28 0 0 1 78 58V160Z"/><path fill="#FFF" d="M36 160V66A14 14 0 0 1 64 66V160Z" opacity="0.7"/>""");
    public static readonly Art ClosedDoor = Door("""<path fill="#C98B52" d="M22 160V58A28 28 0 0 1 78 58V160Z"/><path stroke="#A66C38" stroke-width="4" d="M41 34V160M59 34V160"/><circle cx="68" cy="100" r="5" fill="#FFD23F"/>""");

    /// <summary>A signpost that points to the door.</summary>
    public static readonly Art Signpost = Art.Svg(180, 180, """
        <rect x="72" y="90" width="16" height="90" fill="#8A5A34"/>
        <path fill="#FFE08A" stroke="#8A5A34" stroke-width="7" stroke-linejoin="round" d="M8 12H122L172 56L122 100H8Z"/>
        <path fill="#7446D6" d="M28 90V50A20 20 0 0 1 68 50V90Z"/><path fill="#FFF3B0" d="M36 90V52A12 12 0 0 1 60 52V90Z"/>
        <path fill="none" stroke="#22385C" stroke-width="12" stroke-linecap="round" stroke-linejoin="round" d="M84 56H140M120 36L140 56L120 76"/>
        """);

    public static readonly Art Spring = Art.Svg(100, 50, """
        <path fill="none" stroke="#8FA3BF" stroke-width="7" stroke-linejoin="round" d="M26 46L74 38L26 30L74 22"/>
        <rect x="8" y="6" width="84" height="16" rx="8" fill="#FF7A58"/><rect x="14" y="42" width="72" height="8" rx="4" fill="#5C6F8F"/>
        """);

    public static readonly Art Spikes = Art.Svg(100, 70, """
        <path fill="#6C7A94" d="M2 70L18 22L32 70ZM26 70L50 4L74 70ZM68 70L82 22L98 70Z"/><path fill="#A9B6CC" d="M18 22L22 70H12ZM50 4L56 70H42ZM82 22L87 70H76Z"/>
        """);

    /// <summary>
    /// A saw blade with 12 teeth. Its outline has 24 corners: the tips of the teeth, and the points between them. It starts at the tip at
    /// the top.
    /// </summary>
    public static readonly Art Saw = Art.Svg(100, 100, $"""
        <path fill="#6C7A94" d="M50 0{string.Concat(Enumerable.Range(1, 23).Select(LineToSawCorner))}Z"/>
        <circle cx="50" cy="50" r="32" fill="#C6D2E4"/><circle cx="50" cy="50" r="10" fill="#FF4D5E"/>
        """);

    public static readonly Art Button = Art.Svg(100, 40, """<path fill="#C92E42" d="M12 40V18Q12 4 26 4H74Q88 4 88 18V40Z"/><path fill="#FF4D5E" d="M16 28V18Q16 8 26 8H74Q84 8 84 18V28Z"/>""");

    /// <summary>A piece of a climbing plant. The pieces line up when they are placed above each other.</summary>
    public static readonly Art Vine = Art.Svg(100, 100, """
        <path fill="none" stroke="#4F9A3A" stroke-width="9" d="M50 -4C74 20 26 50 50 104"/>
        <path fill="#7CC94F" d="M52 22Q84 6 92 30Q66 44 52 22ZM46 62Q12 48 8 74Q34 86 46 62Z"/>
        """);

    /// <summary>The thin post that carries a bomb.</summary>
    public static readonly Art Post = Art.Svg(60, 100, """<rect x="18" y="8" width="24" height="92" fill="#B9794A"/><rect x="18" y="8" width="8" height="92" fill="#D9A06C"/><rect x="4" width="52" height="14" rx="6" fill="#8A5A38"/>""");

    public const float WaterDepth = 9;

    /// <summary>Depth of the water's transparent upper layer, which is drawn in front of the ball.</summary>
    public const float VeilDepth = 1.5f;

    /// <summary>Refers to the gradient in <see cref="Pool"/>, which gets more transparent towards the bottom.</summary>
    const string FadingBlue = "url(#depth)";

    public static readonly Art Water = Pool(WaterDepth, "#2F97D1", "#BDEBFF");
    public static readonly Art Veil = Pool(VeilDepth, FadingBlue, "#9BDCF6");

    public static readonly Art Shadow = Art.Svg(100, 24, """<ellipse cx="50" cy="12" rx="48" ry="10" fill="#1E3A1E" opacity="0.35"/>""");

    /// <summary>Draws a section of water that is one unit wide. The waves line up when sections are placed side by side.</summary>
    static Art Pool(float depth, string fill, string foam) => Art.Svg(100, 100 * depth, FormattableString.Invariant($"""
        <linearGradient id="depth" x2="0" y2="1"><stop stop-color="#2384C2" stop-opacity="0.75"/><stop offset="1" stop-color="#2F97D1" stop-opacity="0"/></linearGradient>
        <path fill="{fill}" d="M-50 14Q-25 0 0 14T50 14T100 14T150 14V{100 * depth}H-50Z"/>
        <path fill="none" stroke="{foam}" stroke-width="7" d="M-50 14Q-25 0 0 14T50 14T100 14T150 14"/>
        """));

    static Art Door(string inside) => Art.Svg(100, 160, $"""<path fill="#7446D6" d="M10 160V56A40 40 0 0 1 90 56V160Z"/>{inside}""");

    static string LineToSawCorner(int number)
    {
        var isTip = number % 2 == 0;
        var offset = Angles.Direction(90 - number * 15) * (isTip ? 50 : 38);
        return FormattableString.Invariant($"L{50 + offset.X:0.#} {50 - offset.Y:0.#}");
    }
}
