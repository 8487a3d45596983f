namespace Whale.Dichoptic.PairElimination;

static class Props
{
    /// <summary>With three rows of six windows.</summary>
    public static readonly Art Ship = Art.Svg(1000, 760, $"""
        <path fill="none" stroke="#7A4A2B" stroke-width="12" stroke-linecap="round" d="M500 8V110"/>
        <path fill="#FF3B5C" d="M506 10Q545 -6 584 14T662 12V62Q623 80 584 62T506 62Z"/>
        <path fill="#D8442F" stroke="#D8442F" stroke-width="24" stroke-linejoin="round" d="M150 92H850L912 146H88Z"/>
        <path fill="#FF7A58" stroke="#FF7A58" stroke-width="24" stroke-linejoin="round" d="M150 84H850L902 128H98Z"/>
        <path fill="#E9C891" d="M112 150H888V600H112Z"/><path fill="#FFE9C2" d="M112 164H888V600H112Z"/>
        {string.Concat(Enumerable.Range(0, 18).Select(Window))}
        <path fill="#7A4A2B" d="M6 548Q500 596 994 548Q984 700 866 760H134Q16 700 6 548Z"/>
        <path fill="#A9683B" d="M6 540Q500 588 994 540Q986 660 900 716H100Q14 660 6 540Z"/>
        <path fill="none" stroke="#8C5430" stroke-width="7" stroke-linecap="round" d="M40 626Q500 670 960 626M74 682Q500 716 926 682"/>
        <path fill="none" stroke="#FFF3DC" stroke-width="16" stroke-linecap="round" d="M12 546Q500 594 988 546"/>
        """);

    public static readonly Art Waves = Art.Svg(2800, 130, $"""
        <path fill="#FFF" fill-opacity="0.6" d="M0 34Q50 0 100 34{Waved}V130H0Z"/><path fill="#2E93C8" d="M0 46Q50 12 100 46{Waved}V130H0Z"/>
        """);

    static string Waved => string.Concat(Enumerable.Repeat("t100 0", 27));

    static string Window(int number)
    {
        var (x, y) = (187.5f + number % 6 * 125, 222 + number / 6 * 125);
        return $"""
            <circle cx="{x}" cy="{y}" r="58" fill="#C98F52"/><circle cx="{x}" cy="{y}" r="50" fill="#BFE9FB"/>
            """;
    }
}
