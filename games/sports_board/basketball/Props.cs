namespace Whale.SportsBoard.Basketball;

static class Props
{
    public static readonly Art Ball = Art.Emoji("basketball");

    /// <summary>
    /// One dot of the dotted line that shows how the ball would fly. The empty space on both sides separates the dot from its neighbours.
    /// </summary>
    public static readonly Art Dot = Art.Svg(170, 100, """<circle cx="85" cy="50" r="38" fill="#FFFFFF" stroke="#3F5F93" stroke-width="16"/>""");

    /// <summary>The back half of the hoop, drawn behind the ball.</summary>
    public static readonly Art RingBack = Art.Svg(220, 40, """
        <path fill="none" stroke="#C93A1E" stroke-width="13" d="M10 24A100 14 0 0 1 210 24"/>
        """);

    const string NetCords =
        "M14 20L62 190M62 32L86 194M110 34V195M158 32L134 194M206 20L158 190M30 78Q110 104 190 78M44 128Q110 150 176 128M57 174Q110 192 163 174";

    /// <summary>The front half of the hoop with the net, drawn in front of the ball.</summary>
    public static readonly Art Net = Art.Svg(220, 200, $"""
        <g fill="none" stroke-linejoin="round">
            <path stroke="#4F86C6" stroke-width="15" d="{NetCords}"/>
            <path stroke="#FFFFFF" stroke-width="8" d="{NetCords}"/>
        </g>
        <path fill="none" stroke="#FF5A36" stroke-width="15" stroke-linecap="round" d="M10 16A100 15 0 0 0 210 16"/>
        """);

    public static readonly Art Backboard = Art.Svg(60, 320, """
        <rect x="4" y="4" width="52" height="312" rx="16" fill="#3F5F93"/><rect x="14" y="14" width="32" height="292" rx="10" fill="#FFFFFF"/>
        <rect x="14" y="170" width="32" height="90" fill="#FF5A36"/>
        """);

    public static readonly Art Pole = Art.Svg(60, 900, """
        <rect x="14" y="0" width="32" height="900" rx="14" fill="#3F5F93"/><rect x="20" y="0" width="9" height="890" rx="4" fill="#6C8CC0"/>
        """);
}
