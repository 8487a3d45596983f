namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>Pictures of the tiles, and the colours behind them. The pictures differ in colour as well as in shape.</summary>
static class Props
{
    static readonly (string Emoji, string FaceColor)[] Looks =
    [
        ("red-apple", "#FFE3E0"),
        ("banana", "#C9D8FF"),
        ("grapes", "#EFE3FF"),
        ("watermelon", "#DDF6E8"),
        ("butterfly", "#FFE9D9"),
        ("sunflower", "#E3F8D8"),
        ("tropical-fish", "#DDF1FF"),
        ("crown", "#FFF0E0"),
        ("snowflake", "#E3E7FF"),
    ];

    public static readonly Art[] Tiles = [.. Looks.Select(look => Art.Emoji(look.Emoji))];
    public static readonly Color[] FaceColors = [.. Looks.Select(look => Color.Hex(look.FaceColor))];
}
