namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>Pictures of the tiles, and the colours behind them. The pictures differ in colour as well as in shape.</summary>
static class Props
{
    public static readonly Art[] Tiles =
        [.. new[] { "red-apple", "banana", "grapes", "watermelon", "butterfly", "sunflower", "tropical-fish", "crown", "snowflake" }.Select(Art.Emoji)];

    public static readonly Color[] Grounds =
        [.. new[] { "#FFE3E0", "#C9D8FF", "#EFE3FF", "#DDF6E8", "#FFE9D9", "#E3F8D8", "#DDF1FF", "#FFF0E0", "#E3E7FF" }.Select(Color.Hex)];
}
