using Whale.LinePuzzles.PathConnect;

namespace Whale.Tests.Puzzles;

static class PathConnectLevels
{
    const int MaxCables = 1200;

    /// <summary>Number of drawn cables that count as one try. The number of tries measures how hard a level is.</summary>
    const float CablesInTry = 4;

    static readonly Cell[] Sides = [Cell.Up, Cell.Down, Cell.Left, Cell.Right];

    public static LevelList[] Lists { get; } = [List(0, 1, 4), List(1, 2, 8), List(2, 4, 14), List(3, 6, 20)];

    static LevelList List(int index, double first, double last)
    {
        var group = LevelGroup.All[index];
        return new("PathConnect", group.name, group.Seeds, first, last, (no, seed) =>
        {
            var level = group.Generate(no, seed);
            return (LookOf(level), () => TriesOf(level));
        });
    }

    /// <summary>Returns a string that identifies the level. Levels that differ only in their colours get the same string.</summary>
    static string LookOf(Level level) => string.Join(' ', level.paths
        .Select(path => string.Join('-', new[] { path.points[0], path.points[^1] }.OrderBy(cell => cell.X).ThenBy(cell => cell.Y).Select(cell => $"{cell.X},{cell.Y}"))).Order());

    /// <summary>Returns the average number of tries to win the level, for each <see cref="PlayStyle"/>.</summary>
    static double[] TriesOf(Level level)
    {
        var (size, all) = (level.grid, (UInt128.One << level.grid * level.grid) - 1);
        var cables = level.paths.Select(path => (Start: path.points[0], Goal: path.points[^1])).OrderBy(cable => Distance(cable.Start, cable.Goal)).ToArray();
        var lamps = cables.Aggregate(UInt128.Zero, (lamps, cable) => lamps | Bit(cable.Start) | Bit(cable.Goal));
        var firstColumn = Enumerable.Range(0, size).Aggregate(UInt128.Zero, (column, y) => column | Bit(new(0, y)));
        return TrialAndErrorPlayer.Tries((Filled: lamps, Cable: 0, Head: cables[0].Start), Moves, now => now.Cable == cables.Length && now.Filled == all, dice => CablesOf(level, dice) / CablesInTry);

        IEnumerable<((UInt128, int, Cell), float)> Moves((UInt128 Filled, int Cable, Cell Head) now)
        {
            if (now.Cable == cables.Length) yield break;
            var goal = cables[now.Cable].Goal;
            foreach (var cell in Sides.Select(side => now.Head + side).Where(Has))
            {
                var isJoined = cell == goal;
                if (!isJoined && (now.Filled & Bit(cell)) != 0) continue;
                var next = (Filled: now.Filled | Bit(cell), Cable: isJoined ? now.Cable + 1 : now.Cable, Head: cell);
                if (isJoined && next.Cable < cables.Length) next.Head = cables[next.Cable].Start;
                if (Beside(now.Head).Concat(isJoined ? Beside(cell) : []).Any(left => (next.Filled & Bit(left)) == 0 && IsShutIn(left, next))) continue;
                if (Enumerable.Range(next.Cable, cables.Length - next.Cable).Any(cable => !CanJoin(cable == next.Cable ? next.Head : cables[cable].Start, cables[cable].Goal, next.Filled))) continue;
                var neighbours = 4 - Beside(cell).Count(other => (next.Filled & Bit(other)) == 0);
                yield return (next, (Distance(cell, goal) < Distance(now.Head, goal) ? 3 : 1) * neighbours * neighbours);
            }
        }

        // Returns whether the cell is a dead end for cables.
        bool IsShutIn(Cell cell, (UInt128 Filled, int Cable, Cell Head) now) => Beside(cell).Count(other =>
            (now.Filled & Bit(other)) == 0 || other == now.Head || cables[now.Cable..].Any(cable => cable.Goal == other) || cables[Math.Min(now.Cable + 1, cables.Length)..].Any(cable => cable.Start == other)) < 2;

        bool CanJoin(Cell from, Cell to, UInt128 filled)
        {
            var (front, last) = (Bit(from), UInt128.Zero);
            while (front != last && (front & Bit(to)) == 0)
            {
                last = front;
                front |= (front << size | front >> size | front << 1 & ~firstColumn | front >> 1 & ~(firstColumn << size - 1)) & all & (~filled | Bit(to));
            }
            return (front & Bit(to)) != 0;
        }

        bool Has(Cell cell) => cell.X >= 0 && cell.Y >= 0 && cell.X < size && cell.Y < size;
        UInt128 Bit(Cell cell) => UInt128.One << cell.Y * size + cell.X;
        IEnumerable<Cell> Beside(Cell cell) => Sides.Select(side => cell + side).Where(Has);
    }

    /// <summary>
    /// Simulates a child who solves a level, and returns how many cables the child has drawn. The child first connects all lamps with short
    /// cables, and then makes the cables longer until they fill all cells.
    /// </summary>
    static int CablesOf(Level level, Dice dice)
    {
        var room = level.paths.SelectMany(path => path.points).ToHashSet();
        var lamps = level.paths.Select(path => (From: path.points[0], To: path.points[^1])).ToArray();
        var cables = Array.ConvertAll(lamps, _ => new List<Cell>());
        var owners = new Dictionary<Cell, int>();
        for (var drawn = 0; drawn < MaxCables; drawn++)
        {
            var free = room.Where(cell => !owners.ContainsKey(cell)).ToArray();
            if (free.Length == 0) return drawn;
            var apart = Enumerable.Range(0, cables.Length).Where(cable => cables[cable].Count == 0)
                .OrderBy(cable => Distance(lamps[cable].From, lamps[cable].To) + dice.Range(0f, 2)).FirstOrDefault(-1);
            var (next, route) = apart >= 0 ? (apart, FindPath(apart, lamps[apart].From, lamps[apart].To, []))
                : RoundFreeCells().OrderBy(_ => dice.Range(0f, 1)).FirstOrDefault((-1, []));
            if (next < 0)
            {
                var hole = dice.Pick(free);
                next = dice.Pick(Sides.Select(side => owners.GetValueOrDefault(hole + side, 0)).ToArray());
                route = FindPath(next, lamps[next].From, hole, []);
                route = [.. route, .. FindPath(next, hole, lamps[next].To, route).Skip(1)];
            }
            for (var cable = 0; cable < cables.Length; cable++)
                if (cables[cable].Exists(route.Contains)) cables[cable] = [];
            cables[next] = route.Contains(lamps[next].To) ? route : [];
            owners = cables.SelectMany((path, cable) => path.Select(cell => (cell, cable))).ToDictionary();
        }
        return MaxCables;

        IEnumerable<(int, List<Cell>)> RoundFreeCells() =>
            from cable in Enumerable.Range(0, cables.Length)
            from place in Enumerable.Range(1, cables[cable].Count - 1)
            from side in Sides
            let beside = new[] { cables[cable][place - 1] + side, cables[cable][place] + side }
            where beside.All(cell => room.Contains(cell) && !owners.ContainsKey(cell))
            select (cable, (List<Cell>)[.. cables[cable][..place], .. beside, .. cables[cable][place..]]);

        // Cuts through another cable only if a detour would be much longer.
        List<Cell> FindPath(int cable, Cell from, Cell to, List<Cell> taken)
        {
            var (steps, open) = (new Dictionary<Cell, Cell>(), new PriorityQueue<(Cell Cell, Cell Before), float>([((from, from), 0)]));
            while (open.TryDequeue(out var now, out var price))
            {
                if (!steps.TryAdd(now.Cell, now.Before)) continue;
                foreach (var cell in Sides.Select(side => now.Cell + side).Where(cell => cell == to || room.Contains(cell) && !taken.Contains(cell) && !lamps.Any(pair => pair.From == cell || pair.To == cell)))
                    open.Enqueue((cell, now.Cell), price + 1 + dice.Range(0f, 0.3f) + (owners.GetValueOrDefault(cell, cable) == cable ? 0 : dice.Range(0f, 10)));
            }
            if (!steps.ContainsKey(to)) return [];
            var path = new List<Cell> { to };
            while (path[^1] != from) path.Add(steps[path[^1]]);
            path.Reverse();
            return path;
        }
    }

    static int Distance(Cell cell, Cell other) => Math.Abs(cell.X - other.X) + Math.Abs(cell.Y - other.Y);
}
