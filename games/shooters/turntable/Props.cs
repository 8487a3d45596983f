namespace Whale.Shooters.Turntable;

/// <summary>Pictures of the fairground.</summary>
static class Props
{
    const int WedgeCount = 16;

    /// <summary>Colours of the wheel's wedges. They repeat once.</summary>
    static readonly string[] WedgeColors =
    [
        "#FF7A58", "#FFF4DC", "#FFD23F", "#FFF4DC", "#2EC4B6", "#FFF4DC", "#9B6DFF", "#FFF4DC",
    ];

    public static readonly Art Wheel = Art.Svg(100, 100, $"""
        <circle cx="50" cy="50" r="49" fill="#C9821F"/><circle cx="50" cy="50" r="47.5" fill="#FFB02E"/>
        {string.Concat(Enumerable.Range(0, WedgeCount).Select(Wedge))}
        <circle cx="50" cy="50" r="11" fill="#C9821F"/><circle cx="50" cy="49" r="10" fill="#FFD23F"/>
        <path fill="#FFF" d="M50 41.5L52.4 46.6L58 47.2L53.8 51L55 56.5L50 53.7L45 56.5L46.2 51L42 47.2L47.6 46.6Z"/>
        """);

    public static readonly Art Gun = Art.Svg(200, 110, """
        <path fill="#2A62B8" d="M70 58H150L172 98Q176 108 164 108H140Q132 108 130 100L122 78H70Z"/>
        <rect x="30" y="18" width="150" height="54" rx="24" fill="#2F6FD0"/>
        <rect x="30" y="18" width="150" height="46" rx="23" fill="#4D96FF"/>
        <rect x="48" y="25" width="112" height="10" rx="5" fill="#A9CDFF"/>
        <rect x="2" y="22" width="44" height="42" rx="12" fill="#E08E12"/>
        <rect x="2" y="22" width="44" height="36" rx="12" fill="#FFB02E"/>
        <rect x="84" y="18" width="14" height="46" fill="#FFD23F"/>
        <circle cx="130" cy="42" r="13" fill="#FFF"/><circle cx="130" cy="42" r="7" fill="#FF7A58"/>
        """);

    public static readonly Art[] Balloons =
    [
        Balloon("#FF5B6E"),
        Balloon("#4D96FF"),
        Balloon("#FFC531"),
        Balloon("#58C46B"),
        Balloon("#B07CFF"),
    ];

    public static readonly Art Ball = Art.Svg(20, 20, """
        <circle cx="10" cy="10" r="10" fill="#E0582F"/>
        <circle cx="10" cy="9.4" r="9" fill="#FF7A58"/>
        <circle cx="7" cy="6" r="2.6" fill="#FFF"/>
        """);

    public static readonly Art Stand = Art.Svg(60, 100, """
        <path fill="none" stroke="#8A5A2B" stroke-width="7" stroke-linecap="round" d="M30 6L6 96M30 6L54 96"/>
        <path fill="none" stroke="#B97A3D" stroke-width="4" stroke-linecap="round" d="M30 6L6 96M30 6L54 96M14 66H46"/>
        """);

    /// <summary>Returns one of the wedges that divide the wheel, as an SVG element.</summary>
    static string Wedge(int number)
    {
        const float angle = 360f / WedgeCount;
        var color = WedgeColors[number % WedgeColors.Length];
        var from = Angles.Direction(number * angle) * 43;
        var to = Angles.Direction(number * angle + angle) * 43;
        return $"""<path fill="{color}" d="M50 50L{50 + from.X} {50 + from.Y}A43 43 0 0 1 {50 + to.X} {50 + to.Y}Z"/>""";
    }

    /// <summary>Returns a balloon. Its knot is in the middle of the lower edge.</summary>
    static Art Balloon(string color) => Art.Svg(80, 100, $"""
        <path fill="{color}" d="M40 84L32 98H48Z M40 0C62 0 78 17 78 40C78 64 56 88 40 88C24 88 2 64 2 40C2 17 18 0 40 0Z"/>
        <path fill="#000" opacity="0.12" d="M68 14C75 21 78 30 78 40C78 64 56 88 40 88C37 88 34 87 31 86C58 80 74 50 68 14Z"/>
        <ellipse cx="25" cy="26" rx="8" ry="13" transform="rotate(28 25 26)" fill="#FFF" opacity="0.75"/>
        """);
}
