namespace Whale.Media.ColouringBook;

/// <summary>Draws the tools' icons in the selected colour. The tip of each tool is at the lower left.</summary>
static class ToolLooks
{
    /// <summary>Grey for the edges of white tools, which would be invisible otherwise.</summary>
    const string EdgeGrey = "#9DB2C9";

    public static Art Pencil(string[] colors) => Tilted(colors, $"""
        <rect x="37" y="-22" width="26" height="14" rx="5" fill="#FF9EBB"/>
        <rect x="37" y="-12" width="26" height="10" fill="#C9D3DF"/>
        <rect x="37" y="-2" width="26" height="76" {Fill(colors)}/>
        <rect x="45" y="-2" width="10" height="76" fill="white" opacity=".25"/>
        <path d="M37 74 H63 L50 104 Z" fill="#F6D3A2"/>
        <path d="M44.500 91 H55.500 L50 104 Z" {Fill(colors)}/>
        """);

    public static Art Crayon(string[] colors) => Tilted(colors, $"""
        <rect x="34" y="-20" width="32" height="98" rx="6" {Fill(colors)}/>
        <rect x="34" y="-6" width="32" height="68" fill="white" opacity=".4"/>
        <path d="M34 2 H66 M34 54 H66" stroke="{Edge(colors)}" stroke-width="5"/>
        <path d="M38 78 H62 L55 104 H45 Z" {Fill(colors)}/>
        """);

    public static Art Marker(string[] colors) => Tilted(colors, $"""
        <rect x="31" y="-16" width="38" height="80" rx="8" fill="#EEF3FA"/>
        <rect x="31" y="6" width="38" height="34" {Fill(colors)}/>
        <path d="M35 64 H65 L60 84 H40 Z" fill="#6B83A8"/>
        <path d="M42 84 H58 V96 L42 104 Z" {Fill(colors)}/>
        """);

    public static Art Brush(string[] colors) => Tilted(colors, $"""
        <path d="M46 -24 H54 L58 48 H42 Z" fill="#D99B5E"/>
        <rect x="37" y="46" width="26" height="18" rx="3" fill="#C9D3DF"/>
        <path d="M37 64 H63 Q70 84 50 106 Q30 84 37 64 Z" {Fill(colors)}/>
        """);

    public static Art Bucket(string[] colors) => Art.Svg(100, 100, $"""
        {Gradient(colors)}
        <path d="M40 26 Q62 -8 82 34" fill="none" stroke="#6B83A8" stroke-width="5"/>
        <path d="M30 44 L74 18 L94 66 Q84 86 58 86 Z" fill="#9DB2C9"/>
        <path d="M58 66 L90 48 L94 66 Q84 86 58 86 Z" fill="#6B83A8" opacity=".4"/>
        <ellipse cx="52" cy="31" rx="26" ry="9" transform="rotate(-31 52 31)" {Fill(colors)}/>
        <path d="M30 40 Q10 50 12 92 Q20 98 26 90 Q26 62 44 42 Z" {Fill(colors)}/>
        """);

    /// <summary>Draws the icon of the tool that repeats a stamp along a line.</summary>
    public static Art Garland(string emoji) => Art.Painted(100, 100, canvas =>
    {
        var stamp = Art.Emoji(emoji);
        stamp.Paint(canvas, 0, 54, 40);
        stamp.Paint(canvas, 30, 26, 40);
        stamp.Paint(canvas, 60, 6, 40);
    });

    /// <summary>Draws a tool from SVG elements that show it upright, and tilts it so that its tip is at the lower left.</summary>
    static Art Tilted(string[] colors, string uprightElements) => Art.Svg(100, 100, $"""
        {Gradient(colors)}
        <g transform="rotate(45 50 50)">{uprightElements}</g>
        """);

    /// <summary>Draws the icon for a line width: a dot in the selected colour. A grey edge makes a white dot visible.</summary>
    public static Art Dot(float width, string[] colors) => Art.Svg(100, 100, $"""
        {Gradient(colors)}
        <circle cx="50" cy="50" r="{width / 2}" fill="{Paint(colors)}" stroke="{EdgeGrey}" stroke-width="3"/>
        """);

    /// <summary>Returns the SVG attributes that fill a shape with the selected colours.</summary>
    static string Fill(string[] colors) => $"""fill="{Paint(colors)}" stroke="{Edge(colors)}" stroke-width="3" """;

    /// <summary>Returns the colour of a tool's outline: the selected colour, or grey if that is white.</summary>
    static string Edge(string[] colors) => colors is ["#FFFFFF"] ? EdgeGrey : Paint(colors);

    /// <summary>Returns the selected colour, or a reference to the <see cref="Gradient"/> if there are several.</summary>
    static string Paint(string[] colors) => colors.Length == 1 ? colors[0] : "url(#mix)";

    /// <summary>Returns an SVG gradient with these colours, from left to right.</summary>
    static string Gradient(string[] colors)
    {
        var spacing = 1f / Math.Max(1, colors.Length - 1);
        var stops = colors.Select((color, index) => $"""<stop offset="{index * spacing:0.##}" stop-color="{color}"/>""");
        return $"""<linearGradient id="mix">{string.Concat(stops)}</linearGradient>""";
    }
}
