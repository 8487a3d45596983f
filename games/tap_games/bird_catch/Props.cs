namespace Whale.TapGames.BirdCatch;

/// <summary>Pictures of the birds and the plane. All of them face right.</summary>
static class Props
{
    public static readonly Art[] Birds = [Bird("#FFC531", "#FFF1B8"), Bird("#FF6B81", "#FFD9DE"), Bird("#9B6DFF", "#E4D8FF")];

    public static readonly Art Wing = Art.Svg(60, 60, """
        <path fill="#FFF" stroke="#22385C" stroke-width="4" stroke-linejoin="round" d="M54 56Q8 56 4 20Q4 6 16 10Q18 2 30 6Q52 18 54 56Z"/>
        """);

    /// <summary>A plane with a kitten in it.</summary>
    public static readonly Art Plane = Art.Svg(200, 150, """
        <g stroke="#22385C" stroke-width="5" stroke-linejoin="round">
        <path fill="#FF5C4D" d="M22 76L6 30Q4 22 14 22H30Q36 22 40 28L62 68Z"/>
        <path fill="#FFC28A" d="M84 58Q78 22 86 16L100 26H120L134 16Q142 22 136 58Z"/>
        <path fill="#FF5C4D" d="M12 76Q14 62 60 60H140Q184 62 184 88Q184 116 130 118H84Q30 116 12 76Z"/>
        <path fill="#FFB02E" d="M66 86H128Q140 88 136 98L124 128Q120 136 108 136H92Q82 136 78 126Z"/>
        <path fill="#BFEFFF" d="M138 62Q144 40 156 40Q158 54 154 66Z"/>
        <path fill="#FFD23F" d="M182 76Q196 78 196 88Q196 98 182 100Z"/>
        <ellipse cx="190" cy="60" rx="5" ry="24" fill="#FFF"/><ellipse cx="190" cy="116" rx="5" ry="24" fill="#FFF"/></g>
        <circle cx="104" cy="42" r="5" fill="#22385C"/><circle cx="126" cy="42" r="5" fill="#22385C"/>
        <path fill="none" stroke="#22385C" stroke-width="3.5" stroke-linecap="round" d="M109 50Q115 55 121 50"/>
        <path fill="#FFF" opacity="0.5" d="M36 74Q60 66 120 68Q60 74 40 82Z"/>
        """);

    static Art Bird(string color, string belly) => Art.Svg(110, 110, $"""
        <path fill="{color}" stroke="#22385C" stroke-width="5" stroke-linejoin="round" d="M24 62L4 46Q2 60 6 66Q2 74 8 82L28 76Z"/>
        <path fill="#FF8A2B" stroke="#22385C" stroke-width="4" stroke-linejoin="round" d="M90 46L108 56L90 66Z"/>
        <path fill="{color}" stroke="#22385C" stroke-width="5" d="M58 18Q96 18 96 58Q96 96 56 96Q20 96 20 62Q20 20 58 18Z"/>
        <path fill="{color}" stroke="#22385C" stroke-width="4" stroke-linecap="round" d="M58 18Q50 6 42 8M62 18Q62 6 56 2"/>
        <ellipse cx="62" cy="78" rx="24" ry="14" fill="{belly}"/>
        <circle cx="76" cy="46" r="11" fill="#FFF"/><circle cx="79" cy="46" r="6.5" fill="#22385C"/>
        <circle cx="81" cy="43" r="2.2" fill="#FFF"/>
        <ellipse cx="68" cy="62" rx="6" ry="4" fill="#FF8FA3" opacity="0.8"/>
        """);
}
