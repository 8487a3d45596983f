namespace Whale.TapGames.Pins;

/// <summary>Pictures of the cakes from above, and of the candles.</summary>
static class Props
{
    public const float CandleWidth = 0.6f;
    public const float CandleLength = 1.9f;

    static readonly string[] CandleColors = ["#FF5D7E", "#4D96FF", "#7CC94F", "#9B6DFF", "#2EC4B6"];

    /// <summary>Upside-down candles, because they fly up and stick in the cake from below.</summary>
    public static readonly Art[] Candles = [.. CandleColors.Select(color => Art.Svg(60, 190, $"""
        <rect x="20" width="20" height="144" rx="6" fill="{color}"/><path stroke="#FFF" stroke-width="7" d="M20 40L40 24M20 72L40 56M20 104L40 88"/>
        <circle cx="30" cy="160" r="21" fill="#FFB02E"/><circle cx="30" cy="160" r="16" fill="#FFE066"/><circle cx="30" cy="160" r="8" fill="#FFF"/>
        """))];

    public static readonly Art[] Cakes =
    [
        Cake(icing: "#FF8FB8", edge: "#E0608F", cream: "#FFF", sprinkle: "#FFD23F"),
        Cake(icing: "#9B6A44", edge: "#74492A", cream: "#FFE3B8", sprinkle: "#FF5D7E"),
        Cake(icing: "#7ED9CF", edge: "#3FA99E", cream: "#FFF", sprinkle: "#FF7A58"),
        Cake(icing: "#FFD769", edge: "#DBA423", cream: "#FFF", sprinkle: "#9B6DFF"),
    ];

    /// <summary>Draws a cake with a happy face and sprinkles on its icing.</summary>
    static Art Cake(string icing, string edge, string cream, string sprinkle) => Art.Svg(200, 200, $"""
        <circle cx="100" cy="100" r="99" fill="{edge}"/><circle cx="100" cy="100" r="91" fill="{icing}"/>
        <circle cx="100" cy="100" r="78" fill="none" stroke="{cream}" stroke-width="17" stroke-linecap="round" stroke-dasharray="0.1 24.5"/>
        <g stroke="{sprinkle}" stroke-width="6" stroke-linecap="round"><path d="M58 60L66 54M134 52L140 60M150 96L158 94M44 98L50 104M70 146L78 150M126 150L134 144M98 40L106 42"/></g>
        <g fill="#22385C"><circle cx="78" cy="92" r="8"/><circle cx="122" cy="92" r="8"/></g><g fill="#FFF"><circle cx="81" cy="89" r="2.8"/><circle cx="125" cy="89" r="2.8"/></g>
        <path fill="none" stroke="#22385C" stroke-width="6" stroke-linecap="round" d="M82 112Q100 132 118 112"/>
        """);
}
