namespace Whale.LinePuzzles.LiquidSort;

static class Props
{
    /// <summary>They differ in how light they are, too.</summary>
    public static readonly Color[] Colors = [Color.Hex("#FF3F56"), Color.Hex("#FFCB1F"), Color.Hex("#2F7DF6"), Color.Hex("#35C768"), Color.Hex("#9A4DE8"), Color.Hex("#A8F0F5")];

    /// <summary>What lies behind the water and before it, 100 to a unit.</summary>
    public static readonly Art Back = Art.Svg(190, 480, """<path fill="#FFF" opacity="0.6" d="M20 20V390A75 75 0 0 0 170 390V20Z"/>"""),
        Glass = Art.Svg(190, 480, """
            <path fill="none" stroke="#4F78A8" stroke-width="11" d="M14.5 18V390A80.5 80.5 0 0 0 175.5 390V18"/>
            <path stroke="#FFF" stroke-width="13" opacity="0.55" stroke-linecap="round" d="M43 66V300M43 338V356"/>
            <rect x="3" y="4" width="184" height="22" rx="11" fill="#A9C8EA" stroke="#4F78A8" stroke-width="6"/>
            """);

    public static readonly Art Table = Art.Svg(2400, 200, """
        <rect width="2400" height="200" fill="#C98B50"/><rect width="2400" height="34" fill="#E5AC6E"/><rect y="34" width="2400" height="10" fill="#A86E3A"/>
        <path fill="none" stroke="#B67A43" stroke-width="6" d="M90 90H520M700 130H1240M1400 84H1830M1900 140H2330"/>
        """);
}
