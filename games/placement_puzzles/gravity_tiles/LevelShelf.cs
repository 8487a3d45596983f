using System.Text;
using Whale.Engine.Storage;

namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>
/// Loads and saves levels, which are numbered from 1. The built-in levels come first, and then those that the child has drawn in the
/// editor.
/// </summary>
public static class LevelShelf
{
    /// <summary>Returns the number of levels, including those from the editor.</summary>
    public static int CountOf(World world)
    {
        var count = LevelMaker.Seeds.Length;
        while (File.Exists(FileOf(world, count + 1))) count++;
        return count;
    }

    public static bool IsFromEditor(int number) => number > LevelMaker.Seeds.Length;

    /// <summary>Returns a level. If its file is damaged or can't be read, the first level is returned instead.</summary>
    public static Level Load(World world, int number)
    {
        if (!IsFromEditor(number)) return LevelMaker.Make(number);
        var file = FileOf(world, number);
        try
        {
            var level = Level.Read(File.ReadAllText(file), world.Log);
            if (level.Start != null && level.Flag != null) return level;
            world.Log.Error($"关卡中没有找到玩家对象或结束标志，请检查关卡数据: {file}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            world.Log.Error($"无法加载关卡文件: {error.Message}");
        }
        return LevelMaker.Make(1);
    }

    /// <summary>Saves a new level in the child's folder, and returns whether this succeeded.</summary>
    /// <param name="number">Must be the first free number, because a level that has this number already is replaced.</param>
    public static bool Save(World world, int number, Level level)
    {
        try
        {
            AtomicFile.Write(FileOf(world, number), Encoding.UTF8.GetBytes(level.ToText()));
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            world.Log.Error($"[LevelShelf] 保存关卡失败: {error.Message}");
            return false;
        }
    }

    /// <summary>Returns the path of a level's file in the child's folder, or in the common folder if the file exists only there.</summary>
    static string FileOf(World world, int number)
    {
        var commonFolder = Path.Combine(world.Folder, "Levels");
        var isSignedIn = world.PlayerId != 0;
        var ownFolder = isSignedIn ? Path.Combine(commonFolder, $"{world.PlayerId}") : commonFolder;
        var name = $"Level{number - 1}.txt"; // The files are numbered from 0.
        var ownFile = Path.Combine(ownFolder, name);
        var commonFile = Path.Combine(commonFolder, name);
        var existsOnlyInCommonFolder = !File.Exists(ownFile) && File.Exists(commonFile);
        return existsOnlyInCommonFolder ? commonFile : ownFile;
    }
}
