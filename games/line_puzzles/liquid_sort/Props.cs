namespace Whale.LinePuzzles.LiquidSort;

static class Props
{
    /// <summary>Colours of the water. Colour-blind children can tell them apart too, because similar ones differ in brightness.</summary>
    public static readonly Color[] Colors =
    [
        Color.Hex("#FF3350"), Color.Hex("#FFCB1F"), Color.Hex("#5491FF"),
        Color.Hex("#30D89A"), Color.Hex("#842FD7"), Color.Hex("#5A3222"),
    ];

    /// <summary>The back of a glass tube, behind the water.</summary>
    public static readonly Art Back = Art.Svg(190, 480, """
        <path fill="#FFF" opacity="0.6" d="M20 20V390A75 75 0 0 0 170 390V20Z"/>
        """);

    /// <summary>The front of a glass tube.</summary>
    public static readonly Art Glass = Art.Svg(190, 480, """
        <path fill="none" stroke="#4F78A8" stroke-width="11" d="M14.5 18V390A80.5 80.5 0 0 0 175.5 390V18"/>
        <path stroke="#FFF" stroke-width="13" opacity="0.55" stroke-linecap="round" d="M43 66V300M43 338V356"/>
        <rect x="3" y="4" width="184" height="22" rx="11" fill="#A9C8EA" stroke="#4F78A8" stroke-width="6"/>
        """);

    // The mouths of the faces have a white outline, so that they are visible on dark water.

    public static readonly Art Smile = Art.Svg(50, 30, """
        <g fill="none" stroke-linecap="round">
        <path stroke="#FFF" stroke-width="12" d="M12 9Q25 23 38 9"/><path stroke="#22385C" stroke-width="6" d="M12 9Q25 23 38 9"/>
        </g>
        """);

    public static readonly Art Laugh = Art.Svg(50, 30, """
        <path fill="#22385C" stroke="#FFF" stroke-width="3" stroke-linejoin="round" d="M5 4H45Q43 28 25 28Q7 28 5 4Z"/>
        <ellipse cx="25" cy="22" rx="9" ry="5" fill="#FF7A8A"/>
        """);

    /// <summary>A section of the table. Its drawers are visible only if the app's window is tall.</summary>
    public static readonly Art Table = Art.Svg(480, 560, """
        <rect y="90" width="480" height="470" fill="#C98B50"/><rect y="90" width="480" height="22" fill="#8F5C30"/>
        <g fill="#DCA064" stroke="#A86E3A" stroke-width="8">
        <rect x="24" y="140" width="432" height="180" rx="22"/><rect x="24" y="344" width="432" height="260" rx="22"/>
        </g>
        <g fill="#FFF3DC" stroke="#A86E3A" stroke-width="6">
        <rect x="180" y="212" width="120" height="26" rx="13"/><rect x="180" y="440" width="120" height="26" rx="13"/>
        </g>
        <rect width="480" height="90" fill="#E5AC6E"/><rect width="480" height="26" fill="#F6CB95"/>
        """);

    public static readonly Art Shelf = Art.Svg(1200, 70, """
        <path fill="#A86E3A" d="M150 30H210V52Q210 70 192 70H168Q150 70 150 52ZM990 30H1050V52Q1050 70 1032 70H1008Q990 70 990 52Z"/>
        <rect width="1200" height="36" rx="12" fill="#C98B50"/><rect width="1200" height="20" rx="10" fill="#F6CB95"/>
        """);

    /// <summary>Returns an icon with some tubes in a row, for the button of a mode. Harder modes have more tubes.</summary>
    public static Art Tubes(int count)
    {
        const int width = 36;
        var tubes = Enumerable.Range(0, count).Select(i => $"""
            <path fill="none" stroke="#FFF" stroke-width="6" d="M{i * width + 5} 6V80A13 13 0 0 0 {i * width + 31} 80V6"/>
            <path fill="#FFF" d="M{i * width + 5} 40V80A13 13 0 0 0 {i * width + 31} 80V40Z"/>
            """);
        return Art.Svg(count * width, 100, string.Concat(tubes), isIcon: true);
    }
}
