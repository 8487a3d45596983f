namespace Whale.SportsBoard.FiveInARow;

/// <summary>Pictures of the stones.</summary>
static class Props
{
    public static readonly Art BlackStone = Stone(color: "#1B2334", edgeColor: "#0B101C", highlightColor: "#5D6B85", highlightOpacity: "0.35");
    public static readonly Art WhiteStone = Stone(color: "#EEF2F8", edgeColor: "#A9B6C8", highlightColor: "#FFFFFF", highlightOpacity: "0.9");

    static Art Stone(string color, string edgeColor, string highlightColor, string highlightOpacity) => Art.Svg(100, 100, $"""
        <circle cx="50" cy="53" r="46" fill="{edgeColor}"/><circle cx="50" cy="48" r="46" fill="{color}"/>
        <path fill="{highlightColor}" opacity="{highlightOpacity}" d="M18 40A34 34 0 0 1 60 16Q34 22 28 46Q20 50 18 40Z"/>
        """);
}
