namespace Whale.LinePuzzles.LiquidSort;

/// <summary>
/// The contents of all tubes, and the rules for pouring. A tube is a string with the colour of each unit from the bottom up, such as
/// "0012".
/// </summary>
public sealed class Level(IEnumerable<string> tubes)
{
    /// <summary>Units of liquid in a full tube.</summary>
    public const int Capacity = 4;

    /// <summary>Number of levels in each mode.</summary>
    public const int Count = 30;

    /// <summary>Number of easy levels at the start of each mode. They have two empty tubes, and all later levels have one.</summary>
    const int EasyLevels = 3;

    /// <summary>Number of colours in the first and in the last level of each mode.</summary>
    static readonly (int First, int Last)[] Colors = [(2, 5), (3, 6), (5, 6)];

    /// <summary>Random seeds for the levels of each mode. <c>./bench --levels LiquidSort</c> finds suitable seeds.</summary>
    public static readonly int[][] Seeds =
    [
        [0, 1, 0, 54, 318, 366, 176, 325, 213, 281, 139, 150, 327, 155, 46, 16, 42, 125, 310, 339, 238, 364, 233, 211, 374, 126, 108, 219, 225, 320],
        [2, 198, 11, 114, 177, 322, 76, 144, 325, 258, 39, 62, 148, 350, 111, 80, 300, 45, 299, 357, 220, 296, 155, 137, 153, 248, 75, 80, 212, 358],
        [359, 128, 394, 85, 196, 48, 102, 269, 364, 291, 26, 68, 320, 174, 274, 319, 46, 149, 237, 10, 17, 353, 113, 268, 231, 253, 67, 21, 377, 178],
    ];

    readonly string[] map = [.. tubes];

    public IReadOnlyList<string> Map => map;

    /// <summary>Whether each colour has a tube of its own.</summary>
    public bool IsSorted => SplitLayers == 0;

    /// <summary>Whether no useful pour is left, so that the child has to undo one.</summary>
    public bool IsStuck => !IsSorted && !Pours.Any(pour => IsUseful(pour.From, pour.To));

    /// <summary>Number of layers minus number of colours: the least possible number of remaining pours.</summary>
    int SplitLayers => map.Sum(CountLayers) - map.SelectMany(tube => tube).Distinct().Count();

    public IEnumerable<(int From, int To)> Pours =>
        from source in Enumerable.Range(0, map.Length) from goal in Enumerable.Range(0, map.Length) where CanPour(source, goal) select (source, goal);

    public bool CanPour(int from, int to) =>
        from != to && map[from] != "" && map[to].Length < Capacity && (map[to] == "" || map[to][^1] == map[from][^1]);

    /// <summary>Pours as much of the topmost colour as there is room for, and returns the number of units.</summary>
    public int Pour(int from, int to)
    {
        var amount = Math.Min(map[from].Length - map[from].TrimEnd(map[from][^1]).Length, Capacity - map[to].Length);
        Move(from, to, amount);
        return amount;
    }

    public void Move(int from, int to, int amount)
    {
        map[to] += map[from][^amount..];
        map[from] = map[from][..^amount];
    }

    /// <summary>Returns the shortest solution, or null if there is none.</summary>
    public (int From, int To)[]? Solve()
    {
        var open = new PriorityQueue<(Level Level, (int, int)[] Path), int>([((this, []), 0)]);
        var seen = new HashSet<string>();
        while (open.TryDequeue(out var now, out _))
        {
            if (now.Level.IsSorted) return now.Path;
            if (!seen.Add(string.Join(',', now.Level.map.Order(StringComparer.Ordinal)))) continue;
            foreach (var (from, to) in now.Level.Pours)
            {
                if (!now.Level.IsUseful(from, to)) continue;
                var next = new Level(now.Level.map);
                next.Pour(from, to);
                open.Enqueue((next, [.. now.Path, (from, to)]), now.Path.Length + 1 + next.SplitLayers);
            }
        }
        return null;
    }

    /// <summary>Returns whether a pour makes progress. Moving a single colour to an empty tube doesn't.</summary>
    public bool IsUseful(int from, int to) => map[to] != "" || CountLayers(map[from]) > 1;

    public static Level Make(GameMode mode, int no) => Generate(mode, no, Seeds[(int)mode][no - 1]);

    /// <summary>Makes a level that can be solved. The same seed gives the same level on every computer.</summary>
    public static Level Generate(GameMode mode, int no, int seed)
    {
        var (dice, (first, last)) = (new Dice(seed), Colors[(int)mode]);
        var colors = (int)MathF.Round(first + (last - first) * MathF.Sqrt((no - 1f) / (Count - 1)));
        while (true)
        {
            var units = Enumerable.Range(0, colors * Capacity).Select(unit => (char)('0' + unit / Capacity)).ToArray();
            dice.Shuffle(units);
            var tubes = units.Chunk(Capacity).Select(tube => new string(tube)).Concat(Enumerable.Repeat("", no <= EasyLevels ? 2 : 1)).ToArray();
            var level = new Level(tubes);
            if (!tubes.Any(tube => CountLayers(tube) == 1) && level.Solve() != null) return level;
        }
    }

    static int CountLayers(string tube)
    {
        var layers = 0;
        for (var i = 0; i < tube.Length; i++)
            if (i == 0 || tube[i] != tube[i - 1]) layers++;
        return layers;
    }
}
