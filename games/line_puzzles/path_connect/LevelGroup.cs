using System.Text;
using Whale.Engine.Storage;

namespace Whale.LinePuzzles.PathConnect;

/// <summary>
/// The levels of one place in the town, such as the garden. In the editor, an author can replace them and add others. These are stored in
/// the app's folder until the author moves their files to the built-in ones.
/// </summary>
/// <param name="Folder">The folder with the built-in levels.</param>
public sealed record LevelGroup(string name, string Folder)
{
    public static readonly IReadOnlyList<LevelGroup> All =
    [
        new("小花园", "path_connect/garden"),
        new("小街道", "path_connect/street"),
        new("大广场", "path_connect/square"),
        new("大城市", "path_connect/city"),
    ];

    /// <summary>Number of built-in levels.</summary>
    public int LevelCount => LevelFile.CountIn(Folder);

    /// <summary>Returns the path of a built-in level.</summary>
    public string PathOf(int number) => $"{Folder}/Level{number}.txt";

    /// <summary>Returns the path at which an author's level is stored.</summary>
    string AuthorFile(int number, World world) => Path.Combine(world.Folder, "Levels", PathOf(number));

    /// <summary>Returns the number of levels, including those that an author has added.</summary>
    public int CountLevels(World world)
    {
        var count = LevelCount;
        while (File.Exists(AuthorFile(count + 1, world))) count++;
        return count;
    }

    /// <summary>Returns the author's level with this number, or the built-in one if there is none.</summary>
    /// <exception cref="InvalidDataException">The file of the level is missing or damaged.</exception>
    public Level Level(int number, World world)
    {
        var authorFile = AuthorFile(number, world);
        return File.Exists(authorFile) ? Read(authorFile) : Level(number);
    }

    /// <summary>Returns a built-in level.</summary>
    /// <param name="number">Number of the level in this group, starting at 1.</param>
    /// <exception cref="InvalidDataException">The file of the level is missing or damaged.</exception>
    public Level Level(int number) => Read(PathOf(number));

    static Level Read(string path)
    {
        return LevelFile.Read(path, Parse);

        static Level Parse(string text)
        {
            if (PathConnect.Level.Parse(text) is { IsGridCovered: true } level) return level;
            throw new FormatException("A cable has a gap, or the cables don't cover each cell exactly once.");
        }
    }

    /// <summary>Stores an author's level. It replaces the level with this number, or is added as the next one.</summary>
    public void Save(Level level, int number, World world) =>
        AtomicFile.Write(AuthorFile(number, world), Encoding.UTF8.GetBytes($"{level}\n"));
}
