namespace Whale.LinePuzzles.PathConnect;

/// <summary>Levels of about one size. The second half of each group is as large as the first of the next one.</summary>
public sealed record LevelGroup(string name, int Size)
{
    public const int Levels = 25;

    public static readonly IReadOnlyList<LevelGroup> All = [new("小花园", 5), new("小街道", 6), new("大广场", 7), new("大城市", 8)];

    public Level Level(int no) => LevelMaker.Make(no <= Levels / 2 ? Size : Size + 1, seed: Size * 100 + no);
}
