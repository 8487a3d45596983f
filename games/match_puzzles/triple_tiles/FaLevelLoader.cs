using System.Text.Json;

namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>Reads the levels from their files.</summary>
public static class FaLevelLoader
{
    /// <summary>Folder with a file for each level. It is spelled like this on the disk, too.</summary>
    const string Folder = "triple_tiles/lvevel";

    /// <summary>
    /// Tiles are at most this many columns and rows away from (0, 0). The tiles of a larger pile would be too small on the screen.
    /// </summary>
    const int MaxOffset = 20;

    public static int MaxLevel => LevelFile.CountIn(Folder);

    public static string PathOf(int level) => $"{Folder}/level_{level}.json";

    /// <exception cref="InvalidDataException">The file of the level is missing or damaged.</exception>
    public static FaLevelData LoadLevel(int level) => LevelFile.Read(PathOf(level), Parse);

    public static FaLevelData Parse(string json)
    {
        var level = JsonSerializer.Deserialize<FaLevelData>(json, JsonSerializerOptions.Strict)!;
        var fitsOnScreen = level.blocks.All(IsNearMiddle);
        var isValid = level.blocks.Count > 0 && fitsOnScreen;
        if (!isValid) throw new FormatException($"The pile is empty, or a tile is more than {MaxOffset} cells away from 0.");
        return level with { blocks = [.. level.blocks.Select(Corrected)] };
    }

    static bool IsNearMiddle(FaBlockData block) =>
        block is { x: >= -MaxOffset and <= MaxOffset, y: >= -MaxOffset and <= MaxOffset };

    /// <summary>Replaces an unknown picture or layer of a tile with the nearest known one.</summary>
    static FaBlockData Corrected(FaBlockData block) => block with
    {
        type = Math.Clamp(block.type, 1, Props.Tiles.Length),
        floor = Math.Clamp(block.floor, 0, FaLevelController.FloorCount - 1),
    };
}
