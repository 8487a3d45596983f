namespace Whale.TapGames.MissileDodge;

/// <summary>
/// Pictures of the plane, the missiles and the islands, seen from above. The plane and the missiles point to the top of the picture.
/// </summary>
static class Props
{
    const string Edge = """stroke="#22385C" stroke-width="3.5" stroke-linejoin="round" """;

    const string Wing = $"""
        <path fill="#FFB02E" {Edge} d="M50 34L8 52Q2 56 4 64L8 66L50 62Z"/>
        <path fill="#FF5C4D" d="M8 54L19 49V64.5L8 65Q4 62 5 58Z"/>
        """;

    const string Tail = $"""<path fill="#FFB02E" {Edge} d="M50 78L27 88Q24 92 28 96L50 92L72 96Q76 92 73 88Z"/>""";

    const string Hull = $"""
        <path fill="#FF5C4D" {Edge} d="M50 5C59 5 62 18 62 36C62 62 57 88 50 96C43 88 38 62 38 36C38 18 41 5 50 5Z"/>
        <path fill="#FFF" d="M50 7C56 7 58 13 59 21H41C42 13 44 7 50 7Z"/>
        <path fill="#9BE3FF" {Edge} d="M42 34Q50 27 58 34L56 50Q50 54 44 50Z"/>
        """;

    public static readonly Art Plane = Art.Svg(100, 100, $"""{Tail}{Wing}<g transform="matrix(-1 0 0 1 100 0)">{Wing}</g>{Hull}""");

    /// <summary>Parts of the plane after a crash, and a parachute. Their widths and positions fit a plane that is 2.4 units wide.</summary>
    public static readonly (Art Look, float Width, Vector2 Position)[] PlaneParts =
    [
        (Art.Svg(52, 40, $"""<g transform="translate(0 -30)">{Wing}</g>"""), 1.25f, new(-0.6f, 0)),
        (Art.Svg(52, 40, $"""<g transform="matrix(-1 0 0 1 52 -30)">{Wing}</g>"""), 1.25f, new(0.6f, 0)),
        (Art.Svg(56, 24, $"""<g transform="translate(-22 -75)">{Tail}</g>"""), 1.3f, new(0, -0.9f)),
        (Art.Svg(30, 100, $"""<g transform="translate(-35 0)">{Hull}</g>"""), 0.72f, new(0, 0.1f)),
        (Art.Emoji("parachute"), 1.8f, new(0, 0.6f)),
    ];

    public static readonly Art Missile = Art.Svg(56, 100, $"""
        <path fill="#FFD23F" d="M20 84L28 100L36 84Z"/>
        <path fill="#7A4FE0" {Edge} d="M15 58L3 78V88L18 82ZM41 58L53 78V88L38 82Z"/>
        <path fill="#9B6DFF" {Edge} d="M28 3C40 14 43 32 43 50V80Q28 90 13 80V50C13 32 16 14 28 3Z"/>
        <circle cx="21" cy="40" r="7" fill="#FFF"/><circle cx="35" cy="40" r="7" fill="#FFF"/>
        <circle cx="22" cy="38" r="3.5" fill="#22385C"/><circle cx="34" cy="38" r="3.5" fill="#22385C"/>
        <path fill="none" stroke="#22385C" stroke-width="3" stroke-linecap="round" d="M13 29L23 33M43 29L33 33M22 57Q28 52 34 57"/>
        """);

    const string Palm = """
        <circle r="3.5" fill="#8A5A33"/>
        <g fill="#2F9E4F">
        <path d="M0 0Q8 -8 19 -3Q10 4 0 0Z"/>
        <path transform="rotate(72)" d="M0 0Q8 -8 19 -3Q10 4 0 0Z"/>
        <path transform="rotate(144)" d="M0 0Q8 -8 19 -3Q10 4 0 0Z"/>
        <path transform="rotate(216)" d="M0 0Q8 -8 19 -3Q10 4 0 0Z"/>
        <path transform="rotate(288)" d="M0 0Q8 -8 19 -3Q10 4 0 0Z"/>
        </g>
        """;

    public static readonly Art Island = Art.Svg(200, 150, $"""
        <path fill="#7FD3F2" d="M30 40Q60 0 110 12Q180 8 194 64Q204 120 140 136Q80 158 34 128Q-8 96 30 40Z"/>
        <path fill="#FFE3A3" d="M42 48Q66 14 110 24Q168 22 180 66Q186 110 136 124Q82 142 46 116Q14 90 42 48Z"/>
        <path fill="#7CC94F" d="M58 56Q78 32 110 38Q152 36 162 68Q166 100 130 108Q86 122 62 102Q38 82 58 56Z"/>
        <g transform="translate(82 68)">{Palm}</g>
        <g transform="translate(128 64) rotate(30)">{Palm}</g>
        <g transform="translate(104 94) rotate(50)">{Palm}</g>
        """);

    public static readonly Art Atoll = Art.Svg(200, 150, $"""
        <path fill="#7FD3F2" d="M24 60Q40 10 100 12Q176 6 188 70Q190 136 110 138Q20 142 24 60Z"/>
        <path fill="#FFE3A3" d="M40 64Q54 26 100 28Q160 24 170 72Q170 120 110 122Q34 126 40 64Z"/>
        <path fill="#8FDDF5" d="M70 70Q80 50 106 52Q140 50 144 76Q142 98 110 98Q66 100 70 70Z"/>
        <g transform="translate(62 52) rotate(20)">{Palm}</g><g transform="translate(146 100)">{Palm}</g>
        """);
}
