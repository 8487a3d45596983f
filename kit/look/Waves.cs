namespace Whale.Kit;

/// <summary>Pictures of the sea: opaque water behind swimming objects, and transparent water in front of them.</summary>
static class Waves
{
    /// <summary>SVG path of the waves. It is wider than the picture, so that the repeated pictures have no visible seams.</summary>
    const string Crest = "M-100 22Q-50 50 0 22T100 22T200 22T300 22T400 22T500 22";

    public static readonly Art Behind = Draw(900, "#2F97D1", "#7CCBEF");
    public static readonly Art InFront = Draw(130, "url(#depth)", "#9BDCF6");

    static Art Draw(int height, string color, string foam) => Art.Svg(400, height, $"""
        <linearGradient id="depth" x2="0" y2="1"><stop stop-color="#2384C2" stop-opacity="0.7"/><stop offset="1" stop-color="#2F97D1" stop-opacity="0"/></linearGradient>
        <path fill="{color}" d="{Crest}V{height}H-100Z"/>
        <path fill="none" stroke="{foam}" stroke-width="9" d="{Crest}"/>
        """);
}
