namespace Whale.LinePuzzles.PathConnect;

/// <summary>The levels of one place in the town, such as the garden.</summary>
/// <param name="First">Width of the square board in cells, and number of cables, in the first half of the levels.</param>
/// <param name="Second">Width and number of cables in the second half of the levels.</param>
/// <param name="Seeds">Random seeds for the levels. <c>./bench --levels PathConnect</c> finds suitable seeds.</param>
public sealed record LevelGroup(string name, (int Size, int Cables) First, (int Size, int Cables) Second, int[] Seeds)
{
    public const int Levels = 25;

    public static readonly IReadOnlyList<LevelGroup> All =
    [
        new("小花园", (5, 5), (6, 6), [372, 299, 371, 45, 125, 133, 170, 394, 259, 541, 567, 501, 384, 442, 539, 574, 6, 67, 459, 125, 534, 458, 419, 448, 528]),
        new("小街道", (6, 6), (7, 7), [502, 64, 560, 1, 493, 62, 348, 170, 579, 290, 258, 236, 257, 275, 425, 548, 336, 523, 541, 167, 104, 96, 574, 4, 557]),
        new("大广场", (7, 7), (8, 9), [185, 501, 510, 409, 161, 494, 543, 114, 279, 304, 326, 155, 73, 291, 256, 531, 233, 60, 467, 125, 100, 102, 205, 97, 172]),
        new("大城市", (8, 9), (8, 9), [92, 131, 495, 265, 318, 518, 326, 449, 294, 169, 81, 481, 58, 371, 409, 359, 230, 105, 127, 114, 267, 486, 99, 474, 584]),
    ];

    public Level Level(int no) => Generate(no, Seeds[no - 1]);

    public Level Generate(int no, int seed)
    {
        var (size, cables) = no <= Levels / 2 ? First : Second;
        return LevelMaker.Make(size, cables, seed);
    }
}
