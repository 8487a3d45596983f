using Whale.LinePuzzles.OneStroke;

namespace Whale.Tests.Puzzles;

static class OneStrokeLevels
{
    static readonly Cell[] Sides = [Cell.Up, Cell.Down, Cell.Left, Cell.Right];

    public static LevelList[] Lists { get; } = [List(0, 1, 3), List(1, 1.2, 5), List(2, 2, 9), List(3, 3, 18)];

    static LevelList List(int pack, double first, double last) =>
        new("OneStroke", ybhcGameManager.PackNames[pack], Level.Seeds[pack], first, last, (no, seed) =>
        {
            var level = Level.Generate(pack, no, seed);
            return (LookOf(level), () => TriesOf(level));
        });

    /// <summary>Returns a string that identifies the level. Rotated and mirrored copies of a level get the same string.</summary>
    static string LookOf(Level level) => Enumerable.Range(0, 8).Select(side =>
    {
        var path = level.Path.Select(cell => (side & 4) == 0 ? cell : new(cell.Y, cell.X)).Select(cell => new Cell((side & 2) == 0 ? cell.X : -cell.X, (side & 1) == 0 ? cell.Y : -cell.Y)).ToArray();
        var corner = new Cell(path.Min(cell => cell.X), path.Min(cell => cell.Y));
        return $"{path[0] - corner}: {string.Join(' ', path.Select(cell => cell - corner).OrderBy(cell => cell.X).ThenBy(cell => cell.Y))}";
    }).Min(StringComparer.Ordinal)!;

    /// <summary>
    /// Returns the average number of tries to win the level, for each <see cref="PlayStyle"/>. The simulated children prefer to walk
    /// straight ahead, and into cells with few free neighbours.
    /// </summary>
    static double[] TriesOf(Level level)
    {
        var indices = level.Path.Select((cell, index) => (cell, index)).ToDictionary(item => item.cell, item => item.index);
        var beside = level.Path.Select(cell => Sides.Select(side => indices.GetValueOrDefault(cell + side, -1)).Where(index => index >= 0).ToArray()).ToArray();
        return TrialAndErrorPlayer.Tries(
            (Walked: 1UL, Head: 0, Direction: default(Cell)),
            now => beside[now.Head].Where(next => (now.Walked >> next & 1) == 0).Select(next =>
            {
                var offset = level.Path[next] - level.Path[now.Head];
                var exits = beside[next].Count(other => (now.Walked >> other & 1) == 0);
                return ((now.Walked | 1UL << next, next, offset), (offset == now.Direction ? 2 : 1) / MathF.Pow(exits == 0 ? 3 : exits, 4));
            }),
            now => BitOperations.PopCount(now.Walked) == level.Path.Count);
    }
}
