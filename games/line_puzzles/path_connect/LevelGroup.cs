namespace Whale.LinePuzzles.PathConnect;

/// <summary>Levels of about one size. The second half of each group is as large as the first of the next one.</summary>
public sealed record LevelGroup(string name, int Size)
{
    public const int Levels = 25;

    /// <summary>So many are made for each one that is taken.</summary>
    const int Choice = 6;

    public static readonly IReadOnlyList<LevelGroup> All = [new("小花园", 5), new("小街道", 6), new("大广场", 7), new("大城市", 8)];

    readonly Lazy<Level[]> levels = new(() => [.. FromStraightToWinding(Size, Levels / 2), .. FromStraightToWinding(Size + 1, Levels - Levels / 2)]);

    public Level Level(int no) => levels.Value[no - 1];

    static IEnumerable<Level> FromStraightToWinding(int size, int count) =>
        Enumerable.Range(0, count * Choice).Select(seed => LevelMaker.Make(size, seed)).OrderBy(level => level.Detours).Where((_, place) => place % Choice == 0);
}
