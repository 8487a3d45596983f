namespace Whale.PlacementPuzzles.BlockPuzzle;

static class Props
{
    /// <summary>Colours of the shapes.</summary>
    public static readonly Color[] Colors =
    [
        Theme.Coral, Theme.Blue, Theme.Amber, Theme.Green, Theme.Purple, Theme.Teal, Theme.Pink, Theme.Yellow, Theme.Red,
    ];

    // Colours of the tray and of the grid.
    public static readonly Color WoodColor = Color.Hex("#B9793F");
    public static readonly Color DarkWoodColor = Color.Hex("#8F5A2B");
    public static readonly Color EmptyColor = Color.Hex("#FFF6E3");

    public static readonly Art Face = FaceWith("""
        <ellipse cx="30" cy="40" rx="13" ry="16" fill="#FFF"/><ellipse cx="70" cy="40" rx="13" ry="16" fill="#FFF"/>
        <circle cx="32" cy="43" r="8.5" fill="#22385C"/><circle cx="68" cy="43" r="8.5" fill="#22385C"/>
        """);

    public static readonly Art BlinkingFace = FaceWith("""<path fill="none" stroke="#22385C" stroke-width="7" stroke-linecap="round" d="M19 42H41M59 42H81"/>""");
    public static readonly Art GladFace = FaceWith("""<path fill="none" stroke="#22385C" stroke-width="7" stroke-linecap="round" d="M18 46Q30 28 42 46M58 46Q70 28 82 46"/>""");

    static Art FaceWith(string eyes) =>
        Art.Svg(100, 100, eyes + """<path fill="none" stroke="#22385C" stroke-width="7" stroke-linecap="round" d="M36 70Q50 84 64 70"/>""");

    const string GiftBasePaths = """
        <path fill="#FF7A58" d="M10 0H190V106Q190 120 176 120H24Q10 120 10 106Z"/>
        <path fill="#FFD23F" d="M82 0H118V120H82Z"/>
        """;

    const string GiftLidPaths = """
        <path fill="none" stroke="#FFD23F" stroke-width="14" stroke-linejoin="round" d="M110 50Q48 50 58 22Q72 -6 110 50Q148 -6 162 22Q172 50 110 50"/>
        <rect y="50" width="220" height="46" rx="12" fill="#E85F3F"/>
        <path fill="#FFB02E" d="M90 50H130V96H90Z"/>
        """;

    public static readonly Art GiftBase = Art.Svg(200, 120, GiftBasePaths);
    public static readonly Art GiftLid = Art.Svg(220, 96, GiftLidPaths);

    /// <summary>The closed gift. Its lid overlaps its base.</summary>
    public static readonly Art Gift = Art.Svg(220, 200, $"""<g transform="translate(10 80)">{GiftBasePaths}</g>{GiftLidPaths}""");

    /// <summary>
    /// A square, a triangular and a hexagonal tile. They are white with a grey edge, so that they can be tinted in any colour.
    /// </summary>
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
