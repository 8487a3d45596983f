namespace Whale.LinePuzzles.LiquidSort;

/// <summary>
/// The contents of all tubes at some moment, and the rules for pouring. A tube is a string with the colour of each unit from the bottom up,
/// such as "0012".
/// </summary>
public sealed class Level(IEnumerable<string> tubes)
{
    /// <summary>Units of liquid in a full tube.</summary>
    public const int Capacity = 4;

    readonly string[] map = [.. tubes];

    /// <summary>The contents of each tube.</summary>
    public IReadOnlyList<string> Map => map;

    /// <summary>
    /// Whether each colour fills a tube of its own. This is so if each colour has only one layer, because there is at most one tubeful of
    /// it.
    /// </summary>
    public bool IsSorted => ExtraLayers == 0;

    /// <summary>Whether no useful pour is left, so that the child has to undo one.</summary>
    public bool IsStuck => !IsSorted && !Pours.Any(pour => IsUseful(pour.From, pour.To));

    /// <summary>
    /// Number of layers in addition to one per colour. A pour removes at most one of them, by joining two layers. So at least this many
    /// pours remain.
    /// </summary>
    int ExtraLayers
    {
        get
        {
            var colorCount = map.SelectMany(tube => tube).Distinct().Count();
            return map.Sum(CountLayers) - colorCount;
        }
    }

    /// <summary>All pours that the rules allow, even useless ones.</summary>
    public IEnumerable<(int From, int To)> Pours =>
        from source in Enumerable.Range(0, map.Length)
        from goal in Enumerable.Range(0, map.Length)
        where CanPour(source, goal)
        select (source, goal);

    public bool CanPour(int from, int to)
    {
        if (from == to || map[from] == "" || map[to].Length == Capacity) return false;
        return map[to] == "" || map[to][^1] == map[from][^1];
    }

    /// <summary>Returns whether a pour makes progress. Moving a single colour to an empty tube doesn't.</summary>
    public bool IsUseful(int from, int to) => map[to] != "" || CountLayers(map[from]) > 1;

    /// <summary>Pours as much of the topmost colour as there is room for, and returns the number of units.</summary>
    public int Pour(int from, int to)
    {
        var topColor = map[from][^1];
        var topUnits = map[from].Length - map[from].TrimEnd(topColor).Length;
        var freeUnits = Capacity - map[to].Length;
        var amount = Math.Min(topUnits, freeUnits);
        Move(from, to, amount);
        return amount;
    }

    /// <summary>Moves this many units, even if the rules don't allow the pour. This is necessary to undo one.</summary>
    public void Move(int from, int to, int amount)
    {
        map[to] += map[from][^amount..];
        map[from] = map[from][..^amount];
    }

    static int CountLayers(string tube)
    {
        var layers = 0;
        for (var i = 0; i < tube.Length; i++)
        {
            if (i == 0 || tube[i] != tube[i - 1]) layers++;
        }
        return layers;
    }

    /// <summary>Returns the shortest solution, or null if there is none. Uses the A* algorithm.</summary>
    public (int From, int To)[]? Solve()
    {
        // The states with the fewest pours in total come first.
        var queue = new PriorityQueue<(Level Level, (int, int)[] Pours), int>();
        queue.Enqueue((this, []), priority: 0);
        var visitedMaps = new HashSet<string>();
        while (queue.TryDequeue(out var state, out _))
        {
            var (level, pours) = state;
            if (level.IsSorted) return pours;
            // The order of the tubes makes no difference.
            var sortedMap = string.Join(',', level.map.Order(StringComparer.Ordinal));
            if (!visitedMaps.Add(sortedMap)) continue;

            foreach (var (from, to) in level.Pours)
            {
                if (!level.IsUseful(from, to)) continue;
                var next = new Level(level.map);
                next.Pour(from, to);
                var minRemainingPours = next.ExtraLayers;
                var minTotalPours = pours.Length + 1 + minRemainingPours;
                queue.Enqueue((next, [.. pours, (from, to)]), minTotalPours);
            }
        }
        return null;
    }
}
