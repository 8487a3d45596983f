namespace Whale.PlacementPuzzles.BlockPuzzle;

static class Props
{
    public static readonly Color[] Colors = [Theme.Coral, Theme.Blue, Theme.Amber, Theme.Green, Theme.Purple, Theme.Teal, Theme.Pink, Theme.Yellow, Theme.Red];

    /// <summary>A white tile of each kind, to be coloured. It has a lighter middle and a gap to its neighbours.</summary>
    public static readonly Art[] Tiles =
    [
        Art.Svg(100, 100, """<rect x="2" y="2" width="96" height="96" rx="16" fill="#CFCFCF"/><rect x="12" y="12" width="76" height="76" rx="10" fill="#FFF"/>"""),
        Art.Svg(100, 86.6f, """
            <path d="M50 9L92 81H8Z" fill="#CFCFCF" stroke="#CFCFCF" stroke-width="9" stroke-linejoin="round"/>
            <path d="M50 30L74 71H26Z" fill="#FFF" stroke="#FFF" stroke-width="7" stroke-linejoin="round"/>
            """),
        Art.Svg(100, 115.47f, """
            <path d="M50 8L93 32.5V83L50 107.5L7 83V32.5Z" fill="#CFCFCF" stroke="#CFCFCF" stroke-width="10" stroke-linejoin="round"/>
            <path d="M50 22L80 39.5V76L50 93.5L20 76V39.5Z" fill="#FFF" stroke="#FFF" stroke-width="8" stroke-linejoin="round"/>
            """),
    ];
}
