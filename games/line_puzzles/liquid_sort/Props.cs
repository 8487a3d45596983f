namespace Whale.LinePuzzles.LiquidSort;

static class Props
{
    /// <summary>They differ in how light they are, too.</summary>
    public static readonly Color[] Colors = [Color.Hex("#FF3F56"), Color.Hex("#FFCB1F"), Color.Hex("#2F7DF6"), Color.Hex("#35C768"), Color.Hex("#9A4DE8"), Color.Hex("#5A3222")];

    /// <summary>What lies behind the water and before it, 100 to a unit.</summary>
    public static readonly Art Back = Art.Svg(190, 480, """<path fill="#FFF" opacity="0.6" d="M20 20V390A75 75 0 0 0 170 390V20Z"/>"""),
        Glass = Art.Svg(190, 480, """
            <path fill="none" stroke="#4F78A8" stroke-width="11" d="M14.5 18V390A80.5 80.5 0 0 0 175.5 390V18"/>
            <path stroke="#FFF" stroke-width="13" opacity="0.55" stroke-linecap="round" d="M43 66V300M43 338V356"/>
            <rect x="3" y="4" width="184" height="22" rx="11" fill="#A9C8EA" stroke="#4F78A8" stroke-width="6"/>
            """);

    /// <summary>The table, and the drawers beneath it that a tall window shows.</summary>
    public static readonly Art Kitchen = Art.Svg(2400, 560, $"""
        <rect y="90" width="2400" height="470" fill="#C98B50"/><rect y="90" width="2400" height="22" fill="#8F5C30"/>
        {string.Concat(Enumerable.Range(0, 5).Select(i => $"""
            <rect x="{i * 480 + 24}" y="140" width="432" height="180" rx="22" fill="#DCA064" stroke="#A86E3A" stroke-width="8"/>
            <rect x="{i * 480 + 24}" y="344" width="432" height="260" rx="22" fill="#DCA064" stroke="#A86E3A" stroke-width="8"/>
            <rect x="{i * 480 + 180}" y="212" width="120" height="26" rx="13" fill="#FFF3DC" stroke="#A86E3A" stroke-width="6"/>
            <rect x="{i * 480 + 180}" y="440" width="120" height="26" rx="13" fill="#FFF3DC" stroke="#A86E3A" stroke-width="6"/>
            """))}
        <rect width="2400" height="90" fill="#E5AC6E"/><rect width="2400" height="26" fill="#F6CB95"/>
        """);
}
