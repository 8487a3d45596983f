namespace Whale.LinePuzzles.PathConnect;

/// <summary>The levels of one place in the town, such as the garden.</summary>
/// <param name="FirstHalf">Width of the square board in cells, and number of cables, in the first half of the levels.</param>
/// <param name="SecondHalf">Width and number of cables in the second half of the levels.</param>
/// <param name="Seeds">
/// Random seeds for the levels. They are chosen so that the levels get harder step by step. <c>./bench --levels PathConnect</c> finds such
/// seeds.
/// </param>
public sealed record LevelGroup(string name, (int Size, int Cables) FirstHalf, (int Size, int Cables) SecondHalf, int[] Seeds)
{
    public const int LevelsPerGroup = 25;

    public static readonly IReadOnlyList<LevelGroup> All =
    [
        new("小花园", FirstHalf: (5, 5), SecondHalf: (6, 6),
        [
            372, 299, 371, 45, 125, 133, 170, 394, 259, 541, 567, 501,
            384, 442, 539, 574, 6, 67, 459, 125, 534, 458, 419, 448, 528,
        ]),
        new("小街道", FirstHalf: (6, 6), SecondHalf: (7, 7),
        [
            502, 64, 560, 1, 493, 62, 348, 170, 579, 290, 258, 236,
            257, 275, 425, 548, 336, 523, 541, 167, 104, 96, 574, 4, 557,
        ]),
        new("大广场", FirstHalf: (7, 7), SecondHalf: (8, 9),
        [
            185, 501, 510, 409, 161, 494, 543, 114, 279, 304, 326, 155,
            73, 291, 256, 531, 233, 60, 467, 125, 100, 102, 205, 97, 172,
        ]),
        new("大城市", FirstHalf: (8, 9), SecondHalf: (8, 9),
        [
            92, 131, 495, 265, 318, 518, 326, 449, 294, 169, 81, 481,
            58, 371, 409, 359, 230, 105, 127, 114, 267, 486, 99, 474, 584,
        ]),
    ];

    /// <param name="number">Number of the level in this group, starting at 1.</param>
    public Level Level(int number) => Generate(number, Seeds[number - 1]);

    public Level Generate(int number, int seed)
    {
        var (size, cableCount) = number <= LevelsPerGroup / 2 ? FirstHalf : SecondHalf;
        return LevelMaker.Make(size, cableCount, seed);
    }
}
