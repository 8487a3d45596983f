using System.Text;
using Whale.Engine.Storage;

namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>
/// Loads and saves levels, which are numbered from 1. The built-in levels come first, and then those that the child has drawn in the
/// editor.
/// </summary>
public static class LevelShelf
{
    const string BuiltInFolder = "gravity_tiles/Levels";

    /// <summary>
    /// Number under which the first drawn level is stored, in the settings and in the name of its file. It stays the same if the game gets
    /// more built-in levels.
    /// </summary>
    const int FirstDrawnNumber = 25;

    public static readonly int BuiltInCount = LevelFile.CountIn(BuiltInFolder);

    /// <summary>Returns the number of levels, including those from the editor.</summary>
    public static int CountOf(World world)
    {
        var count = BuiltInCount;
        while (File.Exists(DrawnFile(world, count + 1))) count++;
        return count;
    }

    public static bool IsFromEditor(int number) => number > BuiltInCount;

    /// <summary>Returns the number under which a drawn level is stored.</summary>
    static int StoredNumberOf(int number)
    {
        var firstNumberInGame = BuiltInCount + 1;
        return FirstDrawnNumber + (number - firstNumberInGame);
    }

    /// <summary>Returns the settings key under which the win of a level is stored.</summary>
    public static string KeyOf(int number)
    {
        if (IsFromEditor(number)) return $"Level{StoredNumberOf(number)}";
        // The keys from FirstDrawnNumber on belong to the drawn levels.
        return number < FirstDrawnNumber ? $"Level{number}" : $"BuiltInLevel{number}";
    }

    /// <exception cref="InvalidDataException">The file of the level is missing or damaged.</exception>
    public static Level Load(World world, int number)
    {
        var file = IsFromEditor(number) ? DrawnFile(world, number) : BuiltInFile(number);
        return LevelFile.Read(file, Parse);

        Level Parse(string text)
        {
            var level = Level.Read(text, world.Log);
            if (level.Start != null && level.Flag != null) return level;
            throw new FormatException("关卡中没有找到玩家对象或结束标志，请检查关卡数据");
        }
    }

    /// <summary>Returns the path of a built-in level. The files are numbered from 0.</summary>
    public static string BuiltInFile(int number) => $"{BuiltInFolder}/Level{number - 1}.txt";

    /// <summary>Saves a new level in the child's folder, and returns whether this succeeded.</summary>
    /// <param name="number">Must be the first free number, because a level that has this number already is replaced.</param>
    public static bool Save(World world, int number, Level level)
    {
        try
        {
            AtomicFile.Write(DrawnFile(world, number), Encoding.UTF8.GetBytes(level.ToText()));
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            world.Log.Error($"[LevelShelf] 保存关卡失败: {error.Message}");
            return false;
        }
    }

    /// <summary>Returns the path of a drawn level in the child's folder, or in the common folder if the file exists only there.</summary>
    static string DrawnFile(World world, int number)
    {
        var commonFolder = Path.Combine(world.Folder, "Levels");
        var isSignedIn = world.PlayerId != 0;
        var ownFolder = isSignedIn ? Path.Combine(commonFolder, $"{world.PlayerId}") : commonFolder;
        var name = $"Level{StoredNumberOf(number) - 1}.txt"; // The files are numbered from 0.
        var ownFile = Path.Combine(ownFolder, name);
        var commonFile = Path.Combine(commonFolder, name);
        var existsOnlyInCommonFolder = !File.Exists(ownFile) && File.Exists(commonFile);
        return existsOnlyInCommonFolder ? commonFile : ownFile;
    }
}
