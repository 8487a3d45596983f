using Whale.LinePuzzles.PathConnect;

namespace Whale.Tests.Puzzles;

static class PathConnectLevels
{
    /// <summary>Number of drawn cables that count as one try. The number of tries measures how hard a level is.</summary>
    const float CablesInTry = 4;

    static readonly Cell[] Sides = [Cell.Up, Cell.Down, Cell.Left, Cell.Right];

    public static LevelList[] Lists { get; } =
    [
        CreateList(groupIndex: 0, targetTries: (InFirstLevel: 1, InLastLevel: 4)),
        CreateList(groupIndex: 1, targetTries: (InFirstLevel: 2, InLastLevel: 8)),
        CreateList(groupIndex: 2, targetTries: (InFirstLevel: 4, InLastLevel: 14)),
        CreateList(groupIndex: 3, targetTries: (InFirstLevel: 6, InLastLevel: 20)),
    ];

    static LevelList CreateList(int groupIndex, (double InFirstLevel, double InLastLevel) targetTries)
    {
        var group = LevelGroup.All[groupIndex];
        return new("PathConnect", group.Seeds, targetTries, Generate) { Name = group.name };

        GeneratedLevel Generate(int number, int seed)
        {
            var level = group.Generate(number, seed);
            return new(FingerprintOf(level), MeasureTries: () => TriesOf(level));
        }
    }

    /// <summary>Returns a string that identifies the level. Levels that differ only in their colours get the same string.</summary>
    static string FingerprintOf(Level level)
    {
        return string.Join(' ', level.paths.Select(LampsText).Order());

        static string LampsText(PathData path)
        {
            Cell[] lamps = [path.points[0], path.points[^1]];
            var sortedLamps = lamps.OrderBy(cell => cell.X).ThenBy(cell => cell.Y);
            return string.Join('-', sortedLamps.Select(cell => $"{cell.X},{cell.Y}"));
        }
    }

    /// <summary>Returns the average number of tries to win the level, for each <see cref="PlayStyle"/>.</summary>
    static double[] TriesOf(Level level)
    {
        var moves = new CableMoves(level);
        return TrialAndErrorPlayer.Tries(
            moves.Start,
            moves.From,
            moves.IsWon,
            // A hasty child only takes back the latest steps when stuck. A curious one also redraws earlier cables.
            triesOfCuriousChild: dice => new CableDrawer(level, dice).CountCables() / CablesInTry);
    }

    static int Distance(Cell cell, Cell other) => Math.Abs(cell.X - other.X) + Math.Abs(cell.Y - other.Y);

    /// <summary>A partly solved level. The cables are drawn one after another, and cell by cell.</summary>
    /// <param name="Filled">All cells with a lamp or a cable. Each cell is one bit.</param>
    /// <param name="Cable">Index of the cable that is being drawn.</param>
    /// <param name="Head">The cell that this cable has reached.</param>
    readonly record struct Progress(UInt128 Filled, int Cable, Cell Head);

    /// <summary>Finds the cells to which a child can draw the cable next. Leaves out moves after which the level can't be solved.</summary>
    sealed class CableMoves
    {
        /// <summary>Number of cells on each side of the board.</summary>
        readonly int size;

        /// <summary>The two lamps of each cable. The child begins with those that are close together.</summary>
        readonly (Cell Start, Cell Goal)[] cables;

        // Sets of cells, with one bit for each.
        readonly UInt128 allCells;
        readonly UInt128 firstColumn;
        readonly UInt128 lastColumn;

        public CableMoves(Level level)
        {
            size = level.grid;
            allCells = (UInt128.One << (size * size)) - 1;
            for (var y = 0; y < size; y++) firstColumn |= Bit(new(0, y));
            lastColumn = firstColumn << (size - 1);

            var lampPairs = level.paths.Select(path => (Start: path.points[0], Goal: path.points[^1]));
            cables = [.. lampPairs.OrderBy(pair => Distance(pair.Start, pair.Goal))];
            var lamps = UInt128.Zero;
            foreach (var (start, goal) in cables) lamps |= Bit(start) | Bit(goal);
            Start = new(Filled: lamps, Cable: 0, Head: cables[0].Start);
        }

        public Progress Start { get; }

        public bool IsWon(Progress state) => state.Cable == cables.Length && state.Filled == allCells;

        public IEnumerable<(Progress Next, float Appeal)> From(Progress state)
        {
            if (state.Cable == cables.Length) yield break;
            var goal = cables[state.Cable].Goal;
            foreach (var cell in NeighboursOf(state.Head))
            {
                if (cell != goal && IsFilled(cell, state)) continue;
                var next = After(state, cell);
                if (LeavesDeadEnd(before: state, cell, after: next) || !CanJoinRemainingLamps(next)) continue;

                // The child prefers to approach the goal, and to stay beside filled cells and the edge of the board.
                var isCloser = Distance(cell, goal) < Distance(state.Head, goal);
                var freeSides = NeighboursOf(cell).Count(neighbour => !IsFilled(neighbour, next));
                var closedSides = Sides.Length - freeSides;
                var directionAppeal = isCloser ? 3 : 1;
                yield return (next, directionAppeal * closedSides * closedSides);
            }
        }

        /// <summary>Returns the state after the current cable has been extended to a cell.</summary>
        Progress After(Progress state, Cell cell)
        {
            var filled = state.Filled | Bit(cell);
            if (cell != cables[state.Cable].Goal) return new(filled, state.Cable, cell);
            var nextCable = state.Cable + 1;
            return new(filled, nextCable, Head: nextCable < cables.Length ? cables[nextCable].Start : cell);
        }

        /// <summary>Returns whether the step to a cell has left a free cell that no cable can cross.</summary>
        bool LeavesDeadEnd(Progress before, Cell cell, Progress after)
        {
            // The cable can no longer go on from its old head, so the cells around that may have become dead ends.
            var cellsToCheck = NeighboursOf(before.Head);
            // If the cable has reached its second lamp, it can't go on from there either.
            var hasJoinedLamps = after.Cable > before.Cable;
            if (hasJoinedLamps) cellsToCheck = cellsToCheck.Concat(NeighboursOf(cell));
            return cellsToCheck.Any(neighbour => !IsFilled(neighbour, after) && IsDeadEnd(neighbour, after));
        }

        /// <summary>Returns whether cables can reach a free cell from less than two sides.</summary>
        bool IsDeadEnd(Cell cell, Progress state)
        {
            return NeighboursOf(cell).Count(IsAccess) < 2;

            bool IsAccess(Cell neighbour)
            {
                if (!IsFilled(neighbour, state) || neighbour == state.Head) return true;
                for (var cable = state.Cable; cable < cables.Length; cable++)
                {
                    // The current cable has left its start already.
                    var isOpenStart = cables[cable].Start == neighbour && cable != state.Cable;
                    var isOpenGoal = cables[cable].Goal == neighbour;
                    if (isOpenStart || isOpenGoal) return true;
                }
                return false;
            }
        }

        bool CanJoinRemainingLamps(Progress state)
        {
            for (var cable = state.Cable; cable < cables.Length; cable++)
            {
                var start = cable == state.Cable ? state.Head : cables[cable].Start;
                if (!CanJoin(start, cables[cable].Goal, state.Filled)) return false;
            }
            return true;
        }

        /// <summary>Returns whether free cells connect two cells, by filling the area around the first one.</summary>
        bool CanJoin(Cell from, Cell to, UInt128 filled)
        {
            var enterable = allCells & (~filled | Bit(to));
            var reached = Bit(from);
            var reachedBefore = UInt128.Zero;
            while (reached != reachedBefore && (reached & Bit(to)) == 0)
            {
                reachedBefore = reached;
                // Moves all cells by one. A cell that leaves one side of the board would appear on the other, so that column is left out.
                var above = reached << size;
                var below = reached >> size;
                var right = (reached << 1) & ~firstColumn;
                var left = (reached >> 1) & ~lastColumn;
                reached |= (above | below | right | left) & enterable;
            }
            return (reached & Bit(to)) != 0;
        }

        IEnumerable<Cell> NeighboursOf(Cell cell) => Sides.Select(side => cell + side).Where(IsOnBoard);
        bool IsOnBoard(Cell cell) => cell.X >= 0 && cell.Y >= 0 && cell.X < size && cell.Y < size;
        bool IsFilled(Cell cell, Progress state) => (state.Filled & Bit(cell)) != 0;
        UInt128 Bit(Cell cell) => UInt128.One << (cell.Y * size + cell.X);
    }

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

        (int Cable, List<Cell> Route) ChooseCable(Cell[] freeCells)
        {
            // The child prefers lamps that are close together.
            var missingCable = Enumerable.Range(0, cables.Length)
                .Where(cable => cables[cable].Count == 0)
                .OrderBy(cable => Distance(lampPairs[cable].Start, lampPairs[cable].Goal) + dice.Range(0f, 2))
                .FirstOrDefault(-1);
            if (missingCable >= 0)
            {
                var (start, goal) = lampPairs[missingCable];
                return (missingCable, FindRoute(missingCable, start, goal, avoidedCells: []));
            }

            var (detouredCable, detour) = Detours().OrderBy(_ => dice.Range(0f, 1)).FirstOrDefault((-1, []));
            return detouredCable >= 0 ? (detouredCable, detour) : RouteThrough(dice.Pick(freeCells));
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
                    foreach (var side in Sides)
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
            // There may be no cable beside the cell. So a side without one counts as if this cable were there, and the child can always choose.
            const int fallbackCable = 0;
            var possibleCables = Sides.Select(side => owners.GetValueOrDefault(freeCell + side, fallbackCable)).ToArray();
            var cable = dice.Pick(possibleCables);
            var (start, goal) = lampPairs[cable];
            var firstPart = FindRoute(cable, start, freeCell, avoidedCells: []);
            var secondPart = FindRoute(cable, freeCell, goal, avoidedCells: firstPart);
            return (cable, [.. firstPart, .. secondPart.Skip(1)]);
        }

        /// <summary>Returns the cells of a short route, which cuts another cable only if a detour would be much longer.</summary>
        List<Cell> FindRoute(int cable, Cell from, Cell to, List<Cell> avoidedCells)
        {
            var previousCells = new Dictionary<Cell, Cell>();
            var queue = new PriorityQueue<(Cell Cell, Cell PreviousCell), float>();
            queue.Enqueue((from, PreviousCell: from), priority: 0);
            while (queue.TryDequeue(out var step, out var cost))
            {
                if (!previousCells.TryAdd(step.Cell, step.PreviousCell)) continue;
                foreach (var next in Sides.Select(side => step.Cell + side).Where(CanEnter))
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
                if (cables[i].Exists(route.Contains)) cables[i] = [];
            }
            cables[cable] = route.Contains(lampPairs[cable].Goal) ? route : [];
            owners = cables.SelectMany((cells, index) => cells.Select(cell => (cell, index))).ToDictionary();
        }
    }
}
