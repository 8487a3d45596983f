using Whale.LinePuzzles.PathConnect;

namespace Whale.Tests.Puzzles;

/// <summary>
/// Simulates a child who first connects all lamps with short cables, and then makes the cables longer until they fill all cells.
/// </summary>
sealed class CableDrawer
{
    /// <summary>The child gives up after this many cables.</summary>
    const int MaxCables = 1200;

    readonly Dice dice;
    readonly HashSet<Cell> allCells;
    readonly (Cell Start, Cell Goal)[] lampPairs;

    /// <summary>Cells of the cable between each pair of lamps. A missing cable has no cells.</summary>
    readonly List<Cell>[] cables;

    /// <summary>Index of the cable on each covered cell.</summary>
    Dictionary<Cell, int> owners = [];

    public CableDrawer(Level level, Dice dice)
    {
        this.dice = dice;
        allCells = level.paths.SelectMany(path => path.points).ToHashSet();
        lampPairs = [.. level.paths.Select(path => (path.points[0], path.points[^1]))];
        cables = Array.ConvertAll(lampPairs, _ => new List<Cell>());
    }

    /// <summary>Solves the level, and returns how many cables the child has drawn.</summary>
    public int CountCables()
    {
        for (var drawnCables = 0; drawnCables < MaxCables; drawnCables++)
        {
            var freeCells = allCells.Where(cell => !owners.ContainsKey(cell)).ToArray();
            if (freeCells.Length == 0) return drawnCables;
            var (cable, route) = ChooseCable(freeCells);
            Draw(cable, route);
        }
        return MaxCables;
    }

    /// <summary>Connects two lamps. If all are connected, makes a cable longer instead, so that it fills free cells.</summary>
    (int Cable, List<Cell> Route) ChooseCable(Cell[] freeCells)
    {
        var missingCables = Enumerable.Range(0, cables.Length).Where(cable => cables[cable].Count == 0).ToArray();
        if (missingCables.Length > 0)
        {
            var cable = missingCables.OrderBy(Reluctance).First();
            var (start, goal) = lampPairs[cable];
            return (cable, FindRoute(cable, start, goal, avoidedCells: []));
        }

        var detours = Detours().ToArray();
        // Chooses a random one. Dice.Pick() would be simpler, but the seeds of the levels were chosen for the random numbers drawn here.
        if (detours.Length > 0) return detours.OrderBy(_ => dice.Range(0f, 1)).First();
        return RouteThrough(dice.Pick(freeCells));

        // Returns a number that is lower for lamps that are close together, because the child prefers these.
        float Reluctance(int cable)
        {
            var (start, goal) = lampPairs[cable];
            var whim = dice.Range(0f, 2);
            return PathConnectLevels.Distance(start, goal) + whim;
        }
    }

    /// <summary>
    /// Returns all cables that are made longer by a detour through two free cells beside them. All lamps have to be connected.
    /// </summary>
    IEnumerable<(int Cable, List<Cell> Route)> Detours()
    {
        for (var cable = 0; cable < cables.Length; cable++)
        {
            var cells = cables[cable];
            for (var index = 1; index < cells.Count; index++)
            {
                // Instead of going straight from one cell to the next, the cable goes through the cells beside these two.
                foreach (var side in PathConnectLevels.Sides)
                {
                    Cell[] detour = [cells[index - 1] + side, cells[index] + side];
                    if (Array.TrueForAll(detour, IsFree)) yield return (cable, [.. cells[..index], .. detour, .. cells[index..]]);
                }
            }
        }

        bool IsFree(Cell cell) => allCells.Contains(cell) && !owners.ContainsKey(cell);
    }

    /// <summary>Leads a neighbouring cable through a free cell, even if this cuts other cables.</summary>
    (int Cable, List<Cell> Route) RouteThrough(Cell freeCell)
    {
        // A side without a cable counts as if this one were there, so that the child always has a choice.
        const int fallbackCable = 0;
        var possibleCables = PathConnectLevels.Sides.Select(side => owners.GetValueOrDefault(freeCell + side, fallbackCable)).ToArray();
        var cable = dice.Pick(possibleCables);
        var (start, goal) = lampPairs[cable];
        var firstPart = FindRoute(cable, start, freeCell, avoidedCells: []);
        var secondPart = FindRoute(cable, freeCell, goal, avoidedCells: firstPart);
        return (cable, [.. firstPart, .. secondPart.Skip(1)]);
    }

    /// <summary>Returns the cells of a short route, which cuts another cable only if a detour would be much longer.</summary>
    List<Cell> FindRoute(int cable, Cell from, Cell to, List<Cell> avoidedCells)
    {
        // Dijkstra's algorithm, with random costs so that each child finds another route.
        var previousCells = new Dictionary<Cell, Cell>();
        var queue = new PriorityQueue<(Cell Cell, Cell PreviousCell), float>();
        queue.Enqueue((from, PreviousCell: from), priority: 0);
        while (queue.TryDequeue(out var step, out var cost))
        {
            if (!previousCells.TryAdd(step.Cell, step.PreviousCell)) continue;
            foreach (var next in PathConnectLevels.Sides.Select(side => step.Cell + side).Where(CanEnter))
            {
                var isOtherCable = owners.TryGetValue(next, out var owner) && owner != cable;
                var randomCost = dice.Range(0f, 0.3f);
                var cutCost = isOtherCable ? dice.Range(0f, 10) : 0;
                var nextCost = cost + 1 + randomCost + cutCost;
                queue.Enqueue((next, step.Cell), nextCost);
            }
        }
        if (!previousCells.ContainsKey(to)) return [];

        var route = new List<Cell> { to };
        while (route[^1] != from) route.Add(previousCells[route[^1]]);
        route.Reverse();
        return route;

        bool CanEnter(Cell cell)
        {
            if (cell == to) return true;
            var isLamp = lampPairs.Any(pair => pair.Start == cell || pair.Goal == cell);
            return allCells.Contains(cell) && !avoidedCells.Contains(cell) && !isLamp;
        }
    }

    /// <summary>Draws a cable, which cuts the others in its way. If it doesn't reach its second lamp, it disappears.</summary>
    void Draw(int cable, List<Cell> route)
    {
        for (var i = 0; i < cables.Length; i++)
        {
            var isCut = cables[i].Exists(route.Contains);
            if (isCut) cables[i] = [];
        }
        var reachesGoal = route.Contains(lampPairs[cable].Goal);
        cables[cable] = reachesGoal ? route : [];
        owners = cables.SelectMany((cells, index) => cells.Select(cell => (cell, index))).ToDictionary();
    }
}
