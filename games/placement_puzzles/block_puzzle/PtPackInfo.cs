namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>Levels of one kind that get harder step by step.</summary>
/// <param name="Start">How many shapes the first level has.</param>
public sealed record PtPackInfo(string packId, string packName, Tiling Tiling, int Start)
{
    public const int Levels = 25;

    public static readonly IReadOnlyList<PtPackInfo> All =
    [
        new("squares", "方块 1", new(LevelType.Square), 3),
        new("triangles", "三角 1", new(LevelType.Triangle), 3),
        new("hexagons", "蜂窝 1", new(LevelType.Hexagon), 3),
        new("more-squares", "方块 2", new(LevelType.Square), 6),
        new("more-triangles", "三角 2", new(LevelType.Triangle), 6),
        new("more-hexagons", "蜂窝 2", new(LevelType.Hexagon, IsLying: true), 6),
    ];

    public PtLevelData Level(int level) => new(LevelMaker.Line(Tiling, Start + (level - 1) / 5, seed: level));
}
