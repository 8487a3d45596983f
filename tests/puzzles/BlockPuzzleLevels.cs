using Whale.PlacementPuzzles.BlockPuzzle;

namespace Whale.Tests.Puzzles;

static class BlockPuzzleLevels
{
    const int MaxDrags = 900;

    /// <summary>Number of drags that count as one try. The number of tries measures how hard a level is.</summary>
    const float DragsInTry = 3;

    public static LevelList[] Lists { get; } = [.. PtPackInfo.All.Select((pack, i) =>
        new LevelList("BlockPuzzle", pack.packName, pack.Seeds, i < 3 ? 1.3 : 3, i < 3 ? 10 : 20, (no, seed) =>
        {
            var level = pack.Generate(no, seed);
            return (LookOf(level), () => TriesOf(level));
        }))];

    /// <summary>Returns a string that identifies the level. Levels that differ only in their colours get the same string.</summary>
    static string LookOf(PtLevelData level) => string.Join(' ', [
        $"{level.Tiling}{level.XCells}", .. level.GridCellTypes,
        .. level.Shapes.Select(shape => string.Concat(shape.Select(cell => $"{level.Tiling.Moved(cell, shape[0], new(8, 8 + (shape[0].X + shape[0].Y) % 2))}"))).Order(StringComparer.Ordinal)]);

    /// <summary>Returns the average number of tries to win the level, for each <see cref="PlayStyle"/>.</summary>
    static double[] TriesOf(PtLevelData level)
    {
        var (tiling, room) = (level.Tiling, level.Cells.Where(cell => level.TypeOf(cell) == CellType.Normal).ToList());
        var placements = level.Shapes.Select(shape => room
            .Where(anchor => tiling.IsFlipped(anchor) == tiling.IsFlipped(shape[0]))
            .Select(anchor => shape.Select(cell => room.IndexOf(tiling.Moved(cell, shape[0], anchor))).ToArray())
            .Where(cells => !cells.Contains(-1))
            .Select(cells =>
            {
                var around = cells.SelectMany(cell => tiling.Beside(room[cell])).Select(cell => room.IndexOf(cell)).Where(cell => !cells.Contains(cell)).ToList();
                return (Cells: MaskOf(cells), Walls: around.Count(cell => cell < 0), Around: MaskOf(around.Where(cell => cell >= 0)), Sides: around.Count);
            }).ToArray()).ToArray();
        var beside = room.Select(cell => MaskOf(tiling.Beside(cell).Select(other => room.IndexOf(other)).Where(other => other >= 0))).ToArray();
        return TrialAndErrorPlayer.Tries(
            (Covered: 0UL, Placed: 0),
            state => from shape in Enumerable.Range(0, placements.Length)
                     where (state.Placed & 1 << shape) == 0
                     from placement in placements[shape]
                     where (state.Covered & placement.Cells) == 0 && !LeavesOne(state.Covered | placement.Cells)
                     let snug = (float)(placement.Walls + BitOperations.PopCount(state.Covered & placement.Around)) / placement.Sides
                     select ((state.Covered | placement.Cells, state.Placed | 1 << shape), snug * snug * snug),
            state => state.Placed + 1 == 1 << placements.Length,
            dice => DragsOf(dice) / DragsInTry);

        // Returns how many drags a simulated child needs. The child places large shapes first.
        int DragsOf(Dice dice)
        {
            var laid = new ulong[placements.Length];
            var drags = 0;
            for (; drags < MaxDrags && laid.Contains(0UL); drags++)
            {
                var covered = laid.Aggregate(0UL, (all, cells) => all | cells);
                var (next, cells) = (from shape in Enumerable.Range(0, placements.Length)
                                     where laid[shape] == 0
                                     from placement in placements[shape]
                                     let snug = (float)(placement.Walls + BitOperations.PopCount(covered & placement.Around)) / placement.Sides
                                     let disturbed = laid.Count(other => (other & placement.Cells) != 0)
                                     orderby dice.Range(0f, 0.5f + disturbed * 4) - snug - BitOperations.PopCount(placement.Cells) * 0.1f
                                     select (shape, placement.Cells)).First();
                laid = Array.ConvertAll(laid, other => (other & cells) == 0 ? other : 0);
                laid[next] = cells;
            }
            return drags;
        }

        bool LeavesOne(ulong covered)
        {
            for (var cell = 0; cell < beside.Length; cell++)
                if ((covered & 1UL << cell) == 0 && (beside[cell] & ~covered) == 0) return true;
            return false;
        }

        static ulong MaskOf(IEnumerable<int> cells) => cells.Aggregate(0UL, (mask, cell) => mask | 1UL << cell);
    }
}
