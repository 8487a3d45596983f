using Whale.LinePuzzles.OneStroke;

namespace Whale.Tests.Puzzles;

static class OneStrokeLevels
{
    static readonly Cell[] Sides = [Cell.Up, Cell.Down, Cell.Left, Cell.Right];

    public static LevelList[] Lists { get; } = [List(0, 1, 4), List(1, 1.5, 8), List(2, 3, 16), List(3, 6, 30)];

    static LevelList List(int pack, double first, double last) =>
        new("OneStroke", ybhcGameManager.PackNames[pack], Level.Seeds[pack], first, last, (no, seed) =>
        {
            var level = Level.Deal(pack, no, seed);
            return (LookOf(level), () => TriesOf(level));
        });

    /// <summary>Its cells and where it begins, however many trees stand around them.</summary>
    static string LookOf(Level level)
    {
        var corner = new Cell(level.Way.Min(cell => cell.X), level.Way.Min(cell => cell.Y));
        return $"{level.Way[0] - corner}: {string.Join(' ', level.Way.Select(cell => cell - corner).OrderBy(cell => cell.X).ThenBy(cell => cell.Y))}";
    }

    /// <summary>Who walks straight ahead goes on so, and rather into corners than away from them.</summary>
    static double TriesOf(Level level)
    {
        var places = level.Way.Select((cell, place) => (cell, place)).ToDictionary(one => one.cell, one => one.place);
        var beside = level.Way.Select(cell => Sides.Select(side => places.GetValueOrDefault(cell + side, -1)).Where(place => place >= 0).ToArray()).ToArray();
        return Muddler.Tries(
            (Walked: 1UL, Head: 0, Way: default(Cell)),
            now => beside[now.Head].Where(next => (now.Walked >> next & 1) == 0).Select(next =>
            {
                var way = level.Way[next] - level.Way[now.Head];
                var exits = beside[next].Count(other => (now.Walked >> other & 1) == 0);
                return ((now.Walked | 1UL << next, next, way), (way == now.Way ? 2f : 1) / (exits == 0 ? 10 : exits * exits));
            }),
            now => BitOperations.PopCount(now.Walked) == level.Way.Count);
    }
}
