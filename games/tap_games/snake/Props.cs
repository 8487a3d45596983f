namespace Whale.TapGames.Snake;

/// <summary>Pictures of the snake from above, and of its food and meadow.</summary>
static class Props
{
    /// <summary>The snake's head, which faces up.</summary>
    public static readonly Art Head = Art.Svg(100, 100, """
        <path fill="none" stroke="#FF3B5C" stroke-width="5" stroke-linecap="round" stroke-linejoin="round" d="M50 16V4M44 0L50 6L56 0"/>
        <path fill="#3F9BE8" stroke="#1F5FA8" stroke-width="4" d="M50 12Q88 14 90 54Q88 92 50 92Q12 92 10 54Q12 14 50 12Z"/>
        <g fill="#FFF"><circle cx="29" cy="38" r="14"/><circle cx="71" cy="38" r="14"/></g>
        <g fill="#22385C"><circle cx="31" cy="34" r="7.5"/><circle cx="69" cy="34" r="7.5"/></g>
        <g fill="#FF9EC0"><circle cx="26" cy="66" r="7"/><circle cx="74" cy="66" r="7"/></g>
        """);

    public static readonly Art Body = Art.Svg(100, 100, """
        <circle cx="50" cy="50" r="46" fill="#58B4FF" stroke="#1F5FA8" stroke-width="4"/><circle cx="50" cy="50" r="22" fill="#F29A38"/>
        """);

    /// <summary>The body of a fast snake. Its colour is as bright as the meadow, so that the snake's quick steps don't flicker.</summary>
    public static readonly Art QuickBody = WithLightning(Art.Svg(100, 100, """
        <circle cx="50" cy="50" r="46" fill="#FFE98F" stroke="#C98500" stroke-width="4"/>
        """), iconTop: 14);

    /// <summary>Apples in the order of <see cref="FoodType"/>, each in its own colour.</summary>
    public static readonly Art[] Apples =
    [
        Apple(color: "#FF4B4B", edge: "#B81F2D"),
        Apple(color: "#FFC928", edge: "#C98500"),
        WithLightning(Apple(color: "#4F9DFF", edge: "#1F5FA8"), iconTop: 24),
        Apple(color: "#7ED13F", edge: "#3F8A1E"),
    ];

    /// <summary>Draws the board. Its border is a quarter of a cell wide.</summary>
    public static Art Board(int columns, int rows)
    {
        var meadowWidth = columns * 20;
        var meadowHeight = rows * 20;
        var width = meadowWidth + 10;
        var height = meadowHeight + 10;
        return Art.Svg(width, height, $"""
            <defs><pattern id="cells" x="5" y="5" width="40" height="40" patternUnits="userSpaceOnUse">
            <rect width="40" height="40" fill="#C9EE9C"/><path fill="#B7E386" d="M0 0H20V20H0ZM20 20H40V40H20Z"/></pattern></defs>
            <rect width="{width}" height="{height}" rx="13" fill="#FFF"/><rect x="5" y="5" width="{meadowWidth}" height="{meadowHeight}" rx="8" fill="url(#cells)"/>
            """);
    }

    /// <summary>Adds a lightning icon, which stands for speed.</summary>
    /// <param name="iconTop">Distance from the top of the picture to the icon.</param>
    static Art WithLightning(Art art, float iconTop) => Art.Painted(100, 100, canvas =>
    {
        art.Paint(canvas, 0, 0, 100);
        Art.Emoji("high-voltage").Paint(canvas, 14, iconTop, 72);
    });

    static Art Apple(string color, string edge) => Art.Svg(100, 100, $"""
        <path fill="{color}" stroke="{edge}" stroke-width="4" d="M50 32C60 22 92 22 92 54C92 78 74 96 62 96C56 96 54 93 50 93C46 93 44 96 38 96C26 96 8 78 8 54C8 22 40 22 50 32Z"/>
        <path fill="none" stroke="#7A4A1E" stroke-width="7" stroke-linecap="round" d="M50 34Q48 18 56 8"/>
        <path fill="#4FB83A" stroke="#2F7322" stroke-width="3" d="M56 20Q66 2 86 8Q78 26 56 20Z"/>
        <ellipse cx="27" cy="48" rx="7" ry="11" transform="rotate(24 27 48)" fill="#FFF" opacity="0.75"/>
        """);
}
