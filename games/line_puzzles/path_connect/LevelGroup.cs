namespace Whale.LinePuzzles.PathConnect;

/// <summary>The levels of a place.</summary>
/// <param name="First">Cells on a side of the board, and cables on it, in the first half of the levels, and then in the second one.</param>
/// <param name="Seeds">What the levels are made from. Chosen with <c>./bench --levels</c>.</param>
public sealed record LevelGroup(string name, (int Size, int Cables) First, (int Size, int Cables) Second, int[] Seeds)
{
    public const int Levels = 25;

    public static readonly IReadOnlyList<LevelGroup> All =
    [
        new("小花园", (5, 5), (6, 6), [1, 6, 14, 27, 26, 9, 11, 47, 95, 4, 69, 12, 66, 113, 16, 34, 32, 148, 110, 108, 101, 8, 59, 48, 26]),
        new("小街道", (6, 6), (7, 7), [171, 74, 122, 152, 58, 72, 49, 44, 35, 39, 14, 29, 22, 104, 76, 100, 130, 2, 15, 30, 56, 1, 128, 28, 26]),
        new("大广场", (7, 7), (8, 8), [159, 151, 136, 166, 36, 123, 102, 98, 168, 97, 183, 127, 31, 38, 30, 172, 142, 171, 29, 36, 191, 19, 94, 113, 149]),
        new("大城市", (8, 9), (8, 9), [197, 219, 554, 63, 682, 412, 248, 60, 232, 150, 302, 378, 363, 347, 4, 683, 592, 422, 584, 429, 168, 613, 643, 94, 47]),
    ];

    public Level Level(int no) => Deal(no, Seeds[no - 1]);

    public Level Deal(int no, int seed)
    {
        var (size, cables) = no <= Levels / 2 ? First : Second;
        return LevelMaker.Make(size, cables, seed);
    }
}
