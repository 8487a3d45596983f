namespace Whale.LinePuzzles.LiquidSort;

/// <summary>What stands in the tubes, and what may be poured. A tube is the colours of its units from the bottom up, such as "0012".</summary>
public sealed class Level(IEnumerable<string> tubes)
{
    /// <summary>Units in a full tube.</summary>
    public const int Capacity = 4;

    /// <summary>Levels of a mode.</summary>
    public const int Count = 30;

    const int MostTubes = 6;

    /// <summary>So many pours take the first and the last level of each mode.</summary>
    static readonly (int First, int Last)[] Pourings = [(3, 7), (6, 11), (9, 14)];

    readonly string[] map = [.. tubes];

    public IReadOnlyList<string> Map => map;

    /// <summary>Each colour stands alone in one tube.</summary>
    public bool IsSorted => SplitLayers == 0;

    /// <summary>Nothing is left to do but to take something back.</summary>
    public bool IsStuck => !IsSorted && !Pours.Any(pour => IsUseful(pour.From, pour.To));

    /// <summary>How many layers there are beyond one for each colour. A pour joins two at best.</summary>
    int SplitLayers => map.Sum(CountLayers) - map.SelectMany(tube => tube).Distinct().Count();

    IEnumerable<(int From, int To)> Pours =>
        from source in Enumerable.Range(0, map.Length) from goal in Enumerable.Range(0, map.Length) where CanPour(source, goal) select (source, goal);

    public bool CanPour(int from, int to) =>
        from != to && map[from] != "" && map[to].Length < Capacity && (map[to] == "" || map[to][^1] == map[from][^1]);

    /// <summary>Pours as much of the topmost colour as there is room for, and tells how many units that is.</summary>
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

    /// <summary>The shortest way to sort everything, or none.</summary>
    public (int From, int To)[]? Solve()
    {
        var open = new PriorityQueue<(Level Level, (int, int)[] Way), int>([((this, []), 0)]);
        var seen = new HashSet<string>();
        while (open.TryDequeue(out var now, out _))
        {
            if (now.Level.IsSorted) return now.Way;
            if (!seen.Add(string.Join(',', now.Level.map.Order(StringComparer.Ordinal)))) continue;
            foreach (var (from, to) in now.Level.Pours)
            {
                if (!now.Level.IsUseful(from, to)) continue;
                var next = new Level(now.Level.map);
                next.Pour(from, to);
                open.Enqueue((next, [.. now.Way, (from, to)]), now.Way.Length + 1 + next.SplitLayers);
            }
        }
        return null;
    }

    /// <summary>A colour that stands alone needs no other tube.</summary>
    bool IsUseful(int from, int to) => map[to] != "" || CountLayers(map[from]) > 1;

    /// <summary>The same level on every computer. The next one of its mode takes as many pours or one more.</summary>
    public static Level Make(GameMode mode, int no)
    {
        var (first, last) = Pourings[(int)mode];
        var pours = first + (last - first) * (no - 1) / (Count - 1);
        var colors = pours <= 3 ? 2 : pours <= 7 ? 3 : pours <= 11 ? 4 : 5;
        var dice = new Dice((int)mode * Count + no);
        while (true)
        {
            var units = Enumerable.Range(0, colors * Capacity).Select(unit => (char)('0' + unit / Capacity)).ToArray();
            for (var swaps = dice.Range(pours / 2, units.Length); swaps > 0; swaps--)
            {
                var (one, other) = (dice.Range(0, units.Length), dice.Range(0, units.Length));
                (units[one], units[other]) = (units[other], units[one]);
            }
            var tubes = units.Chunk(Capacity).Select(tube => new string(tube)).ToList();
            if (tubes.Exists(tube => CountLayers(tube) == 1)) continue;
            while (tubes.Count < Math.Min(colors + 2, MostTubes)) tubes.Add("");
            var level = new Level(tubes);
            if (level.Solve()?.Length == pours) return level;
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
