namespace Whale.SportsBoard.ChineseChess;

static class Props
{
    public static readonly Art RedPiece = Disc("#FF7A7E", "#E0323E", "#9E1A28");
    public static readonly Art BlackPiece = Disc("#66789A", "#2A3650", "#111A2C");

    // Generals have a golden ring, so that children who can't read see which piece matters most.
    static readonly Art RedGeneral = Disc("#FFD23F", "#E0323E", "#9E1A28");
    static readonly Art BlackGeneral = Disc("#FFD23F", "#2A3650", "#111A2C");

    public static Art DiscOf(PieceKind piece) => piece switch
    {
        (XqPieceType.General, XqPieceColor.Red) => RedGeneral,
        (XqPieceType.General, _) => BlackGeneral,
        (_, XqPieceColor.Red) => RedPiece,
        _ => BlackPiece,
    };

    /// <summary>A ring that marks a point of the board. It is white, so that it can be tinted in any colour.</summary>
    public static readonly Art Ring = Art.Svg(100, 100, """<circle cx="50" cy="50" r="45" fill="none" stroke="#FFFFFF" stroke-width="9"/>""");

    static Art Disc(string ringColor, string color, string edgeColor) => Art.Svg(100, 100, $"""
        <circle cx="50" cy="53" r="47" fill="{edgeColor}"/><circle cx="50" cy="48" r="47" fill="{color}"/>
        <circle cx="50" cy="48" r="41" fill="{ringColor}"/><circle cx="50" cy="48" r="36" fill="{color}"/>
        """);
}
