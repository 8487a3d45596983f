namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>A pack of levels with the same kind of cells. The levels get harder step by step.</summary>
/// <param name="packId">Also the name of the folder with the levels.</param>
/// <param name="packDescription">Number of shapes in the easiest and in the hardest level, as in "3–6 shapes".</param>
public sealed record PtPackInfo(string packId, string packName, Tiling Tiling, string packDescription)
{
    /// <summary>
    /// The first pack of each bundle, and then the second one of each. Don't change the order, because won levels are saved under the index
    /// of their pack.
    /// </summary>
    public static readonly IReadOnlyList<PtPackInfo> All =
    [
        new("squares", "方块 1", new(LevelType.Square), "3–6 个图形"),
        new("triangles", "三角 1", new(LevelType.Triangle), "3–6 个图形"),
        new("hexagons", "蜂窝 1", new(LevelType.Hexagon), "3–6 个图形"),
        new("more-squares", "方块 2", new(LevelType.Square), "5–8 个图形"),
        new("more-triangles", "三角 2", new(LevelType.Triangle), "5–8 个图形"),
        new("more-hexagons", "蜂窝 2", new(LevelType.Hexagon, HasFlatTop: true), "5–8 个图形"),
    ];

    /// <summary>Each bundle has its own kind of cells. The names are in the order of <see cref="LevelType"/>.</summary>
    public static readonly IReadOnlyList<string> BundleNames = ["方块", "三角", "蜂窝"];

    /// <summary>Name of the bundle to which the pack belongs.</summary>
    public string bundleName => BundleNames[(int)Tiling.Type];

    public int LevelCount => LevelFile.CountIn($"block_puzzle/{packId}");

    public string PathOf(int level) => $"block_puzzle/{packId}/Level{level}.txt";

    /// <exception cref="InvalidDataException">The file of the level is missing or damaged.</exception>
    public PtLevelData Level(int level) => LevelFile.Read(PathOf(level), line => new PtLevelData(line));
}
