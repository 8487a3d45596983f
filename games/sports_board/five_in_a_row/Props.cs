namespace Whale.SportsBoard.FiveInARow;

/// <summary>Pictures of the stones.</summary>
static class Props
{
    public static readonly Art BlackStone = Stone("#5D6B85", "#1B2334", "#0B101C", "0.35");
    public static readonly Art WhiteStone = Stone("#FFFFFF", "#EEF2F8", "#A9B6C8", "0.9");

    static Art Stone(string light, string color, string edge, string gloss) => Art.Svg(100, 100, $"""
        <circle cx="50" cy="53" r="46" fill="{edge}"/><circle cx="50" cy="48" r="46" fill="{color}"/>
        <path fill="{light}" opacity="{gloss}" d="M18 40A34 34 0 0 1 60 16Q34 22 28 46Q20 50 18 40Z"/>
        """);
}
