namespace Whale.LinePuzzles.PathConnect;

/// <summary>The levels of one place in the town, such as the garden.</summary>
/// <param name="Folder">The folder with the levels.</param>
public sealed record LevelGroup(string name, string Folder)
{
    public static readonly IReadOnlyList<LevelGroup> All =
    [
        new("小花园", "path_connect/garden"),
        new("小街道", "path_connect/street"),
        new("大广场", "path_connect/square"),
        new("大城市", "path_connect/city"),
    ];

    public int LevelCount => LevelFile.CountIn(Folder);

    public string PathOf(int number) => $"{Folder}/Level{number}.txt";

    /// <param name="number">Number of the level in this group, starting at 1.</param>
    /// <exception cref="InvalidDataException">The file of the level is missing or damaged.</exception>
    public Level Level(int number)
    {
        return LevelFile.Read(PathOf(number), Parse);

        static Level Parse(string text)
        {
            if (PathConnect.Level.Parse(text) is { IsGridCovered: true } level) return level;
            throw new FormatException("A cable has a gap, or the cables don't cover each cell exactly once.");
        }
    }
}
