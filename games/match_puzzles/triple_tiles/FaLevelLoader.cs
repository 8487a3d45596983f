using System.Text.Json;

namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>Reads the levels from their files.</summary>
public static class FaLevelLoader
{
    const string Folder = "triple_tiles/lvevel";

    /// <summary>Largest column or row of a tile, in both directions from 0. A larger pile would be too small on the screen.</summary>
    const int MaxOffset = 20;

    public static int MaxLevel => LevelFile.CountIn(Folder);

    public static string PathOf(int level) => $"{Folder}/level_{level}.json";

    /// <exception cref="InvalidDataException">The file of the level is missing or damaged.</exception>
    public static FaLevelData LoadLevel(int level) => LevelFile.Read(PathOf(level), Parse);

    public static FaLevelData Parse(string json)
    {
        var level = JsonSerializer.Deserialize<FaLevelData>(json, JsonSerializerOptions.Strict)!;
        var isVisible = level.blocks.Count > 0 && level.blocks.All(IsNearMiddle);
        if (!isVisible) throw new FormatException($"The pile is empty, or a tile is more than {MaxOffset} cells away from 0.");
        return level with { blocks = [.. level.blocks.Select(WithKnownLook)] };
    }

    static bool IsNearMiddle(FaBlockData block) =>
        block is { x: >= -MaxOffset and <= MaxOffset, y: >= -MaxOffset and <= MaxOffset };

    /// <summary>If a tile has an unknown picture or layer, replaces it with the nearest one.</summary>
    static FaBlockData WithKnownLook(FaBlockData block) => block with
    {
        type = Math.Clamp(block.type, 1, Props.Tiles.Length),
        floor = Math.Clamp(block.floor, 0, FaLevelController.FloorCount - 1),
    };
}
