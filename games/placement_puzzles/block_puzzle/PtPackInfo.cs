namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>A pack of levels with the same kind of cells. The levels get harder step by step.</summary>
/// <param name="ShapesInFirstLevel">Number of shapes in the first level.</param>
/// <param name="Seeds">Random seeds for the levels. <c>./bench --levels BlockPuzzle</c> finds suitable seeds.</param>
public sealed record PtPackInfo(string packId, string packName, Tiling Tiling, int ShapesInFirstLevel, int[] Seeds)
{
    /// <summary>Number of levels in each pack.</summary>
    public const int LevelCount = 25;

    public static readonly IReadOnlyList<PtPackInfo> All =
    [
        new("squares", "方块 1", Tiling: new(LevelType.Square), ShapesInFirstLevel: 3,
            [0, 66, 76, 107, 26, 543, 445, 554, 406, 138, 172, 37, 168, 301, 319, 253, 365, 145, 598, 83, 244, 256, 541, 65, 286]),
        new("triangles", "三角 1", Tiling: new(LevelType.Triangle), ShapesInFirstLevel: 3,
            [19, 7, 0, 8, 184, 379, 512, 338, 123, 302, 226, 82, 455, 268, 288, 402, 583, 318, 169, 266, 4, 186, 373, 554, 34]),
        new("hexagons", "蜂窝 1", Tiling: new(LevelType.Hexagon), ShapesInFirstLevel: 3,
            [236, 160, 16, 9, 166, 46, 226, 375, 21, 94, 170, 77, 587, 162, 154, 58, 250, 475, 482, 438, 117, 491, 257, 576, 367]),
        new("more-squares", "方块 2", Tiling: new(LevelType.Square), ShapesInFirstLevel: 5,
            [168, 287, 151, 530, 106, 101, 96, 234, 276, 415, 298, 101, 455, 365, 212, 534, 91, 133, 518, 459, 93, 271, 118, 60, 496]),
        new("more-triangles", "三角 2", Tiling: new(LevelType.Triangle), ShapesInFirstLevel: 5,
            [66, 203, 415, 82, 154, 429, 314, 32, 317, 245, 593, 440, 331, 163, 245, 468, 98, 245, 30, 558, 418, 482, 349, 344, 253]),
        new("more-hexagons", "蜂窝 2", Tiling: new(LevelType.Hexagon, HasFlatTop: true), ShapesInFirstLevel: 5,
            [239, 490, 299, 517, 157, 42, 90, 591, 63, 367, 147, 102, 586, 384, 245, 399, 161, 385, 64, 493, 34, 597, 111, 494, 113]),
    ];

    /// <summary>Number of shapes in the easiest and in the hardest level, as in "3–6 shapes".</summary>
    public string packDescription => $"{ShapesIn(1)}–{ShapesIn(LevelCount)} 个图形";

    public PtLevelData Level(int level) => Generate(level, Seeds[level - 1]);

    /// <summary>Returns the number of shapes in a level. There is one more every seven levels.</summary>
    int ShapesIn(int level) => ShapesInFirstLevel + (level - 1) / 7;

    /// <summary>
    /// Returns a level. Later levels have more shapes, and their boards are more irregular: cells are missing at the edge, and others are
    /// filled from the start. These cells come in pairs with their mirror images, so that the board looks regular.
    /// </summary>
    public PtLevelData Generate(int level, int seed)
    {
        var missingPairs = Math.Min(level / 3, 4);
        var filledPairs = Math.Min(level / 8, 2);
        var maker = new LevelMaker(Tiling, ShapesIn(level), missingPairs, filledPairs);
        return maker.MakeLevel(seed);
    }
}
