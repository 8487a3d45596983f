namespace Whale.Dichoptic.PairElimination;

static class Props
{
    /// <summary>A ship from the front: a smiling bow, and above it six rows of three windows.</summary>
    public static readonly Art Ship = Art.Svg(640, 900, $"""
        <path fill="#E9C891" d="M84 40H556V740H84Z"/><path fill="#FFE9C2" d="M96 40H544V740H96Z"/>
        <rect x="60" y="4" width="520" height="44" rx="20" fill="#D8442F"/><rect x="60" y="0" width="520" height="36" rx="18" fill="#FF7A58"/>
        {string.Concat(Enumerable.Range(0, 18).Select(Window))}
        <path fill="#7A4A2B" d="M4 738Q320 700 636 738Q616 850 500 900H140Q24 850 4 738Z"/>
        <path fill="#A9683B" d="M4 728Q320 690 636 728Q612 830 480 880H160Q28 830 4 728Z"/>
        <path fill="none" stroke="#FFF3DC" stroke-width="16" stroke-linecap="round" d="M10 730Q320 692 630 730"/>
        <g fill="#5B3420"><circle cx="210" cy="764" r="17"/><circle cx="430" cy="764" r="17"/></g>
        <g fill="#FFF"><circle cx="216" cy="758" r="6"/><circle cx="436" cy="758" r="6"/></g>
        <path fill="none" stroke="#5B3420" stroke-width="10" stroke-linecap="round" d="M270 776Q320 810 370 776"/>
        """);

    public static readonly Art Waves = Art.Svg(2800, 130, $"""
        <path fill="#FFF" fill-opacity="0.6" d="M0 34Q50 0 100 34{MoreWaves}V130H0Z"/><path fill="#2E93C8" d="M0 46Q50 12 100 46{MoreWaves}V130H0Z"/>
        """);

    /// <summary>SVG commands that repeat the first wave of a path, up to the right edge of the picture.</summary>
    static string MoreWaves => string.Concat(Enumerable.Repeat("t100 0", 27));

    /// <summary>Returns the SVG elements of a window. The windows are counted row by row, from the top left.</summary>
    static string Window(int index)
    {
        var column = index % 3;
        var row = index / 3;
        var x = 190 + column * 130;
        var y = 92 + row * 108;
        return $"""
            <circle cx="{x}" cy="{y}" r="55" fill="#C98F52"/><circle cx="{x}" cy="{y}" r="49" fill="#BFE9FB"/>
            """;
    }
}
