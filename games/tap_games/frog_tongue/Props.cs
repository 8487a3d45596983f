namespace Whale.TapGames.FrogTongue;

/// <summary>Pictures of the animals and plants in the pond, seen from above. The animals' heads point to the top of the picture.</summary>
static class Props
{
    const string Limbs = """
        <path d="M56 82Q84 92 96 76Q100 68 94 58Q84 44 68 58Z M70 86L98 92L90 84L100 80L86 78L88 70Z
            M66 44L84 34L80 24L87 30L92 21L92 31L100 29L92 38L72 56Z"/>
        """;

    public static readonly Art Frog = Art.Svg(100, 100, $"""
        <g fill="#3F9436" stroke="#3F9436" stroke-width="3" stroke-linejoin="round">
            {Limbs}<g transform="matrix(-1 0 0 1 100 0)">{Limbs}</g>
        </g>
        <path fill="#5DBB46" d="M50 7Q76 7 78 32Q84 52 75 75Q67 94 50 94Q33 94 25 75Q16 52 22 32Q24 7 50 7Z"/>
        <path fill="#A6DF6E" d="M50 43Q59 43 59 62Q58 84 50 84Q42 84 41 62Q41 43 50 43Z"/>
        <path fill="none" stroke="#3F9436" stroke-width="3" stroke-linecap="round" d="M36 13Q50 7 64 13"/>
        <g fill="#5DBB46"><circle cx="30" cy="28" r="13"/><circle cx="70" cy="28" r="13"/></g>
        <g fill="#FFF"><circle cx="30" cy="26" r="10"/><circle cx="70" cy="26" r="10"/></g>
        <g fill="#22385C"><circle cx="30" cy="23" r="5.5"/><circle cx="70" cy="23" r="5.5"/></g>
        <g fill="#FFF"><circle cx="32" cy="21" r="1.8"/><circle cx="72" cy="21" r="1.8"/></g>
        """);

    public static readonly Art Leaf = Art.Svg(100, 100, """
        <path fill="#2F8F5B" stroke="#2F8F5B" stroke-width="4" stroke-linejoin="round" d="M50 50L38 6A46 46 0 1 0 62 6Z"/>
        <path fill="#4DB876" d="M50 50L39 9A43 43 0 1 0 61 9Z"/>
        <path stroke="#3BA268" stroke-width="2" stroke-linecap="round"
            d="M50 50L75 25M50 50L86 50M50 50L75 75M50 50L50 86M50 50L25 75M50 50L14 50M50 50L25 25"/>
        """);

    /// <summary>
    /// One of the dots that show where the tongue will go. The picture repeats along a line, so its empty sides are the gaps between the
    /// dots.
    /// </summary>
    public static readonly Art Dot = Art.Svg(200, 100, """<circle cx="100" cy="50" r="50" fill="#FFF" opacity=".6"/>""");

    public static readonly Art Carp = Art.Svg(50, 100, """
        <path fill="#FFB38A" d="M25 74Q4 100 12 98Q25 90 25 90Q25 90 38 98Q46 100 25 74ZM13 34L2 50L16 46ZM37 34L48 50L34 46Z"/>
        <path fill="#FF8A5C" d="M25 2Q42 10 38 42Q34 70 25 82Q16 70 12 42Q8 10 25 2Z"/>
        <path fill="#FFF" d="M25 22Q36 26 34 40Q26 46 16 38Q15 26 25 22ZM25 56Q31 58 29 66Q25 70 21 66Q20 58 25 56Z"/>
        """);
}
