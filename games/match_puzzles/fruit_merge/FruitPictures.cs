namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>
/// Pictures of the fruits, each with a face. The round part has a radius of 100 around (0, 0) and matches the collider. Leaves and stems
/// extend beyond it.
/// </summary>
static class FruitPictures
{
    const float Size = 280;

    /// <summary>Size of a picture, divided by the diameter of the fruit's round part.</summary>
    const float Scale = Size / 200;

    const string Green = "#5DB443";
    const string DarkGreen = "#3B8F3A";

    /// <summary>Path of the pores on an orange. Each is a line of length 0, whose round ends make it a dot.</summary>
    const string OrangePores = "M-66 30h0M-44 62h0M-72 0h0M66 34h0M46 64h0M74 2h0M0 78h0";

    const string Leaf = $"""<path fill="{Green}" d="M0 -92C8 -128 44 -134 66 -118C54 -92 24 -84 0 -92Z"/>""";

    public static readonly Art Grape = Paint($"""
        {Line("M0 -92C0 -104 4 -112 10 -120", "#8A5A36", 11)}
        {Body("#9C5BD6", "#7A3DB5")}{Face()}
        """);

    public static readonly Art Cherry = Paint($"""
        {Line("M0 -86C4 -108 16 -122 34 -132", DarkGreen, 10)}
        {Body("#EE3A78", "#C4215C")}
        <path fill="#A3164A" d="M-22 -88C-8 -78 8 -78 22 -88C8 -96 -8 -96 -22 -88Z"/>{Face()}
        """);

    public static readonly Art Orange = Paint($"""
        {Body("#FF9D33", "#EE7F17")}
        {Line(OrangePores, "#EE7F17", 10)}
        {Leaf}<circle cy="-90" r="10" fill="{DarkGreen}"/>{Face()}
        """);

    public static readonly Art Lemon = Paint($"""
        <ellipse cx="-96" rx="22" ry="26" fill="#F2BC22"/><ellipse cx="96" rx="22" ry="26" fill="#F2BC22"/>
        {Body("#FFE04A", "#F2BC22")}{Face()}
        """);

    public static readonly Art Kiwi = Paint($"""
        <circle r="100" fill="#8B6238"/><circle r="89" fill="#9BD043"/><circle r="66" fill="#B4DE62"/><circle r="46" fill="#F2F7D2"/>
        {Seeds(13, "#3A3324")}{Face(0.82f)}
        """);

    public static readonly Art Tomato = Paint($"""
        {Body("#F6503F", "#D2332B")}
        {Line("M0 -88C0 -102 4 -112 12 -122", DarkGreen, 11)}
        <path fill="{Green}" d="M0 -100L14 -86L52 -88L26 -70L34 -44L4 -64L-26 -46L-22 -70L-52 -84L-14 -86Z"/>{Face()}
        """);

    public static readonly Art Peach = Paint($"""
        {Body("#FFB391", "#FF8F78")}
        {Line("M2 -96C-26 -78 -30 -52 -22 -34", "#FF8F78", 8)}
        {Leaf}<path fill="{DarkGreen}" d="M0 -92C-8 -122 -40 -128 -58 -114C-48 -92 -22 -84 0 -92Z"/>{Face()}
        """);

    public static readonly Art Pineapple = Paint($"""
        <path fill="{Green}" d="M-34 -86C-52 -104 -52 -118 -46 -128C-32 -124 -22 -114 -18 -104C-18 -122 -8 -134 0 -138
            C8 -134 18 -122 18 -104C22 -114 32 -124 46 -128C52 -118 52 -104 34 -86Z"/>
        <path fill="{DarkGreen}" d="M-14 -88C-18 -108 -8 -126 0 -138C8 -126 18 -108 14 -88Z"/>
        {Body("#FFC93C", "#F0A42A", Line(Lattice(), "#F0A42A", 6))}{Face()}
        """);

    public static readonly Art Coconut = Paint($"""
        <circle r="100" fill="#7B4B33"/>
        {Around(18, CoconutHair)}
        <circle r="84" fill="#E3DCD2"/><circle cx="-3" cy="-4" r="79" fill="#FFFDF7"/>{Face()}
        """);

    public static readonly Art HalfWatermelon = Paint($"""
        <circle r="100" fill="#2F9A4B"/><circle r="91" fill="#DDF3B5"/><circle r="83" fill="#FF5D66"/>
        {Seeds(11, "#4A1F2C")}{Face()}
        """);

    public static readonly Art Watermelon = Paint($"""
        {Line("M0 -92C-2 -108 8 -118 22 -118", DarkGreen, 12)}
        {Body("#5CC455", "#41A848", Line(Stripe(-88) + Stripe(-50) + Stripe(50) + Stripe(88), "#2B8F43", 17))}{Face(1.1f)}
        """);

    /// <summary>
    /// Returns the size at which to draw the picture of a fruit with this diameter. It is larger than the diameter, because the picture
    /// also contains the leaves and the stem.
    /// </summary>
    public static float SizeFor(float diameter) => diameter * Scale;

    // ---- Drawing ----

    static Art Paint(string elements) => Art.Svg(Size, Size, $"""
        <g transform="translate({Size / 2} {Size / 2})">{elements}</g>
        """);

    static string Line(string path, string color, float width) => $"""
        <path fill="none" stroke="{color}" stroke-width="{width}" stroke-linecap="round" stroke-linejoin="round" d="{path}"/>
        """;

    /// <summary>Returns the SVG code of a ball that is lit from the upper left.</summary>
    static string Body(string color, string shade, string inside = "") => $"""
        <clipPath id="body"><circle r="100"/></clipPath>
        <circle r="100" fill="{shade}"/><g clip-path="url(#body)"><circle cx="-10" cy="-14" r="100" fill="{color}"/>{inside}</g>
        <ellipse cy="-76" rx="25" ry="10" transform="rotate(-42)" fill="#FFF" opacity="0.4"/>
        """;

    static string Face(float scale = 1) => $"""
        <g transform="scale({scale})">
            <ellipse cx="-34" cy="2" rx="10" ry="13" fill="#3B2233"/><ellipse cx="34" cy="2" rx="10" ry="13" fill="#3B2233"/>
            <circle cx="-37" cy="-4" r="4" fill="#FFF"/><circle cx="31" cy="-4" r="4" fill="#FFF"/>
            <g fill="#FF8FA6" opacity="0.6"><ellipse cx="-52" cy="24" rx="12" ry="8"/><ellipse cx="52" cy="24" rx="12" ry="8"/></g>
            {Line("M-14 18C-8 32 8 32 14 18", "#3B2233", 7)}
        </g>
        """;

    /// <summary>Returns the SVG code of a hair on a coconut's shell. The distances between the hairs are slightly irregular.</summary>
    static string CoconutHair(float angle)
    {
        // The angles are multiples of 20, so the remainders are 0, 2 and 1 in turn. This gives 0, 8 and 4 degrees.
        var irregularity = angle % 3 * 4;
        var irregularAngle = angle + irregularity;
        return $"""<g transform="rotate({irregularAngle})">{Line("M0 -96L8 -86", "#A36F4E", 5)}</g>""";
    }

    /// <summary>Returns the SVG code of a ring of seeds. At the top, there is a gap between two seeds.</summary>
    static string Seeds(int count, string color) => Around(count, angle => $"""
        <ellipse cy="-66" rx="4.5" ry="8" transform="rotate({angle + 180f / count})" fill="{color}"/>
        """);

    /// <summary>Repeats an element around the centre.</summary>
    /// <param name="draw">Returns the SVG code for an angle in degrees.</param>
    static string Around(int count, Func<float, string> draw)
    {
        var angles = Enumerable.Range(0, count).Select(i => i * 360f / count);
        return string.Concat(angles.Select(draw));
    }

    /// <summary>
    /// Returns the path of a pineapple's crossing lines. It consists of overlapping peaks, each like a V turned upside down.
    /// </summary>
    static string Lattice()
    {
        var positions = Enumerable.Range(0, 11).Select(i => i * 44 - 165);
        return string.Concat(positions.Select(PeakAt));

        static string PeakAt(int x) => $"M{x - 150} 120L{x} -120L{x + 150} 120";
    }

    /// <summary>Returns the path of a watermelon's stripe, which is bent to the left or right.</summary>
    static string Stripe(int x) => $"M0 -104C{x} -70 {x * 1.3f} -30 {x * 1.15f} 0C{x * 1.3f} 30 {x} 70 0 104";
}
