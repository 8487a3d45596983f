namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>Levels of one kind that get harder step by step.</summary>
/// <param name="Start">How many shapes the first level has.</param>
/// <param name="Seeds">What the levels are cut from. Chosen with <c>./bench --levels</c>.</param>
public sealed record PtPackInfo(string packId, string packName, Tiling Tiling, int Start, int[] Seeds)
{
    public const int Levels = 25;

    public static readonly IReadOnlyList<PtPackInfo> All =
    [
        new("squares", "方块 1", new(LevelType.Square), 3,
            [11, 34, 13, 54, 5, 33, 12, 23, 12, 37, 12, 47, 2, 20, 50, 12, 24, 30, 43, 10, 15, 14, 23, 59, 57]),
        new("triangles", "三角 1", new(LevelType.Triangle), 3,
            [31, 2, 26, 17, 0, 43, 41, 9, 49, 26, 50, 5, 2, 54, 46, 0, 43, 44, 14, 42, 39, 9, 16, 22, 47]),
        new("hexagons", "蜂窝 1", new(LevelType.Hexagon), 3,
            [6, 24, 0, 13, 31, 55, 29, 45, 21, 32, 17, 34, 14, 45, 56, 19, 4, 30, 3, 48, 40, 15, 53, 51, 38]),
        new("more-squares", "方块 2", new(LevelType.Square), 5,
            [46, 29, 39, 12, 2, 45, 42, 57, 13, 36, 46, 6, 12, 23, 53, 46, 22, 7, 10, 3, 41, 31, 3, 2, 10]),
        new("more-triangles", "三角 2", new(LevelType.Triangle), 5,
            [35, 56, 52, 11, 29, 42, 1, 46, 44, 0, 59, 22, 50, 56, 36, 49, 15, 37, 21, 41, 17, 12, 42, 6, 45]),
        new("more-hexagons", "蜂窝 2", new(LevelType.Hexagon, IsLying: true), 5,
            [28, 161, 80, 45, 28, 23, 35, 50, 5, 51, 93, 51, 23, 25, 59, 111, 113, 22, 29, 30, 21, 4, 115, 38, 53]),
    ];

    public PtLevelData Level(int level) => Deal(level, Seeds[level - 1]);

    /// <summary>The first boards are plain.</summary>
    public PtLevelData Deal(int level, int seed) =>
        new(new LevelMaker(Tiling, Start + (level - 1) / 5, Notches: Math.Min(level / 3, 4), Stones: Math.Min(level / 8, 2)).Line(seed));
}
