namespace Whale.MatchPuzzles.NumberTiles;

static class Props
{
    /// <summary>All animals with their numbers. Two equal animals merge into the next one on the list.</summary>
    public static readonly TileState[] TileKinds =
    [
        State(2, "spiral-shell", "#DCC8FF"),
        State(4, "shrimp", "#B9EE9F"),
        State(8, "crab", "#FFE070"),
        State(16, "fish", "#FFBE94"),
        State(32, "tropical-fish", "#8FDDF5"),
        State(64, "blowfish", "#F4A6E0"),
        State(128, "octopus", "#FFF3D0"),
        State(256, "turtle", "#FF9F9F"),
        State(512, "seal", "#FFB84D"),
        State(1024, "dolphin", "#FFF07A"),
        State(2048, "spouting-whale", "#FF8F8F"),
        State(4096, "crown", "#8E7BFF"),
    ];

    static TileState State(int number, string animal, string color) => new(number, Art.Emoji(animal), Color.Hex(color));
}
