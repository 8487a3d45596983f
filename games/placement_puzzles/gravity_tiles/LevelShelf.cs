using System.Text;
using Whale.Engine.Storage;

namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>All levels, counted from 0: the game's own, and after them the files that the editor saved.</summary>
static class LevelShelf
{
    public static int CountOf(World world)
    {
        var count = Plan.All.Length;
        while (File.Exists(FileOf(world, count))) count++;
        return count;
    }

    /// <summary>A file that is no level any more is the first level instead.</summary>
    public static Level Load(World world, int id)
    {
        if (id < Plan.All.Length) return Plan.All[id].Make();
        var level = Level.Read(File.ReadAllText(FileOf(world, id)), world.Log);
        if (level.Start != null && level.Flag != null) return level;
        world.Log.Error($"关卡中没有找到玩家对象或结束标志，请检查关卡数据: Level{id}.txt");
        return Plan.All[0].Make();
    }

    public static void Save(World world, int id, Level level) => WholeFile.Write(FileOf(world, id), Encoding.UTF8.GetBytes(level.ToText()));

    static string FileOf(World world, int id) => Path.Combine(world.Folder, "Levels", $"Level{id}.txt");
}
