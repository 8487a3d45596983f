namespace Whale.TapGames.CattleDisc;

static class Props
{
    /// <summary>Planets in different colours, with a burrow in the middle.</summary>
    public static readonly Art[] Planets =
    [
        Planet("#4E9A3A", "#83D65E", "#6DC24C", "#A5E883"),
        Planet("#B8612A", "#FFB25C", "#F0984A", "#FFD08F"),
        Planet("#2B7FA8", "#6FD0E8", "#54B9D6", "#A6E8F5"),
        Planet("#A84A86", "#F79BC8", "#E682B5", "#FFC4E0"),
    ];

    static Art Planet(string edge, string ground, string shade, string hills) => Art.Svg(400, 400, $"""
        <clipPath id="globe"><circle cx="200" cy="200" r="186"/></clipPath>
        <circle cx="200" cy="200" r="198" fill="{edge}"/><circle cx="200" cy="200" r="186" fill="{ground}"/>
        <g clip-path="url(#globe)"><path fill="{shade}" d="M300 -10Q360 200 250 410H410V-10Z"/>
        <g fill="{hills}"><circle cx="90" cy="120" r="34"/><circle cx="130" cy="300" r="26"/><circle cx="300" cy="90" r="20"/></g></g>
        {Daisy(96, 196)}{Daisy(282, 300)}{Daisy(190, 62)}{Daisy(328, 186)}
        <circle cx="200" cy="200" r="70" fill="#9A6B42"/><circle cx="200" cy="200" r="56" fill="#5B3A22"/>
        """);

    static string Daisy(int x, int y) =>
        $"""<circle cx="{x}" cy="{y}" r="9" fill="#FFF"/><circle cx="{x}" cy="{y}" r="4" fill="#FFD23F"/>""";
}
