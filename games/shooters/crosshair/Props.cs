namespace Whale.Shooters.Crosshair;

static class Props
{
    public static readonly Art Crosshair = Art.Svg(100, 100, """
        <g fill="none" stroke="#22385C" stroke-width="9" stroke-linecap="round">
            <circle cx="50" cy="50" r="34"/><path d="M50 6V30M50 70V94M6 50H30M70 50H94"/>
        </g>
        <g fill="none" stroke="#FFF" stroke-width="5" stroke-linecap="round">
            <circle cx="50" cy="50" r="34"/><path d="M50 6V30M50 70V94M6 50H30M70 50H94"/>
        </g>
        <circle cx="50" cy="50" r="5.5" fill="#FF3B5C" stroke="#FFF" stroke-width="2"/>
        """);

    public static readonly Art BluePlane = Plane("#4D96FF", "#2E6CC9", Art.Emoji("panda"));
    public static readonly Art RedPlane = Plane("#FF5468", "#C9283F", Art.Emoji("dog-face"));
    public static readonly Art YellowPlane = Plane("#FFD23F", "#D9961B", Art.Emoji("rabbit-face"));
    public static readonly Art GreenPlane = Plane("#6FD36A", "#3C9A45", Art.Emoji("cat-face"));
    public static readonly Art PurplePlane = Plane("#B48CFF", "#7B52D1", Art.Emoji("fox"));
    public static readonly Art OrangePlane = Plane("#FF9A4D", "#D9651B", Art.Emoji("monkey-face"));

    /// <summary>Returns a plane that flies to the right. The head of its pilot is visible at the top.</summary>
    static Art Plane(string color, string shade, Art pilot)
    {
        var body = Art.Svg(200, 130, $"""
            <path fill="{shade}" d="M8 34Q8 26 18 26H28Q34 26 38 32L58 66H18Z"/>
            <path fill="{color}" d="M14 70Q20 58 50 56L150 52Q184 54 186 80Q184 106 150 108H86Q40 104 14 70Z"/>
            <path fill="#FFF" opacity="0.35" d="M64 62L146 59Q164 60 172 68Q120 62 64 68Z"/>
            <path fill="{shade}" d="M150 108H86Q58 105 36 91Q110 104 183 90Q176 106 150 108Z"/>
            <rect x="64" y="80" width="74" height="17" rx="8.5" fill="#FFF"/>
            <rect x="182" y="46" width="9" height="68" rx="4.5" fill="#FFF" opacity="0.8"/>
            <circle cx="186" cy="80" r="9" fill="#FFD23F"/>
            """);
        return Art.Painted(200, 130, canvas =>
        {
            pilot.Paint(canvas, 78, 4, 62);
            body.Paint(canvas, 0, 0, 200);
        });
    }
}
