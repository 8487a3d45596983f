using Whale.PlacementPuzzles.BlockPuzzle;
// The cells that are covered, and the shapes that have been placed. Each cell and each shape is one bit.
using State = (ulong Covered, int PlacedShapes);

namespace Whale.Tests.Puzzles;

static class BlockPuzzleLevels
{
    const int MaxDrags = 900;

    /// <summary>Number of drags that count as one try. The number of tries measures how hard a level is.</summary>
    const float DragsInTry = 3;

    /// <summary>The first packs have fewer shapes in each level than the others.</summary>
    const int EasyPackCount = 3;

    public static LevelList[] Lists { get; } = [.. PtPackInfo.All.Select(CreateList)];

    /// <summary>
    /// A position where a shape can lie. Sets of cells are bit masks, in which each bit stands for a cell of the room.
    /// </summary>
    /// <param name="Cells">The cells that the shape covers.</param>
    /// <param name="Neighbours">The cells that touch the shape.</param>
    /// <param name="WallCount">Number of the shape's sides that touch no cell of the room.</param>
    /// <param name="SideCount">Number of sides along the edge of the shape.</param>
    readonly record struct Placement(ulong Cells, ulong Neighbours, int WallCount, int SideCount)
    {
        /// <summary>
        /// Returns roughly which fraction of the shape's sides touches walls or other shapes. A covered cell that touches two sides counts
        /// only once.
        /// </summary>
        /// <param name="covered">The cells that the other shapes cover.</param>
        public float SnugnessAmong(ulong covered)
        {
            var coveredNeighbours = BitOperations.PopCount(covered & Neighbours);
            return (float)(WallCount + coveredNeighbours) / SideCount;
        }
    }

    static LevelList CreateList(PtPackInfo pack, int index)
    {
        var isEasy = index < EasyPackCount;
        (double InFirstLevel, double InLastLevel) targetTries = isEasy ? (1.3, 10) : (3, 20);
        return new("BlockPuzzle", pack.Seeds, targetTries, Generate) { Name = pack.packName };

        GeneratedLevel Generate(int number, int seed)
        {
            var level = pack.Generate(number, seed);
            return new(FingerprintOf(level), MeasureTries: () => TriesOf(level));
        }
    }

    /// <summary>Returns a string that identifies the level. Levels that differ only in their colours get the same string.</summary>
    static string FingerprintOf(PtLevelData level)
    {
        var shapes = level.Shapes.Select(FormOf).Order(StringComparer.Ordinal);
        var columnCount = level.XCells;
        return string.Join(' ', [$"{level.Tiling}{columnCount}", .. level.GridCellTypes, .. shapes]);

        // Moves the shape to a fixed position, so that equal shapes get the same string.
        string FormOf(Cell[] shape)
        {
            var firstCell = shape[0];
            // A triangle's direction depends on whether X + Y is odd, so the parity must stay. Any other part of the target is arbitrary.
            var parity = (firstCell.X + firstCell.Y) % 2;
            var target = new Cell(8, 8 + parity);
            return string.Concat(shape.Select(cell => $"{level.Tiling.Moved(cell, firstCell, target)}"));
        }
    }

    /// <summary>Returns the average number of tries to win the level, for each <see cref="PlayStyle"/>.</summary>
    static double[] TriesOf(PtLevelData level)
    {
        var room = level.Cells.Where(cell => level.TypeOf(cell) == CellType.Normal).ToList();
        var placements = level.Shapes.Select(shape => PlacementsOf(shape, level.Tiling, room)).ToArray();
        var neighbours = room.Select(cell => MaskOf(IndicesOfNeighbours(cell, level.Tiling, room))).ToArray();
        var allShapes = (1 << placements.Length) - 1;
        return TrialAndErrorPlayer.Tries(
            start: (Covered: 0UL, PlacedShapes: 0),
            MovesFrom,
            isWon: state => state.PlacedShapes == allShapes,
            // A hasty child makes these moves, and only takes back the latest shapes when stuck. A curious child also replaces earlier
            // shapes, so CountDrags simulates them separately.
            triesOfCuriousChild: dice => CountDrags(placements, dice) / DragsInTry);

        IEnumerable<(State Next, float Appeal)> MovesFrom(State state)
        {
            for (var shape = 0; shape < placements.Length; shape++)
            {
                var shapeBit = 1 << shape;
                var isPlaced = (state.PlacedShapes & shapeBit) != 0;
                if (isPlaced) continue;
                foreach (var placement in placements[shape])
                {
                    var overlaps = (state.Covered & placement.Cells) != 0;
                    var covered = state.Covered | placement.Cells;
                    if (overlaps || HasLonelyCell(covered)) continue;

                    var snugness = placement.SnugnessAmong(state.Covered);
                    var appeal = snugness * snugness * snugness; // The child strongly prefers the best fit.
                    yield return ((covered, state.PlacedShapes | shapeBit), appeal);
                }
            }
        }

        // Returns whether a free cell has no free neighbour. No shape fits there, because each has at least two cells.
        bool HasLonelyCell(ulong covered)
        {
            for (var cell = 0; cell < neighbours.Length; cell++)
            {
                var isFree = (covered & (1UL << cell)) == 0;
                if (isFree && (neighbours[cell] & ~covered) == 0) return true;
            }
            return false;
        }
    }

    /// <summary>Returns all positions in the room where a shape can lie.</summary>
    static Placement[] PlacementsOf(Cell[] shape, Tiling tiling, List<Cell> room)
    {
        var placements = new List<Placement>();
        // A triangle that points up can't lie on a cell that points down. Other cells are never flipped.
        var matchingCells = room.Where(cell => tiling.IsFlipped(cell) == tiling.IsFlipped(shape[0]));
        foreach (var anchor in matchingCells)
        {
            var cells = shape.Select(cell => room.IndexOf(tiling.Moved(cell, shape[0], anchor))).ToArray();
            var isOutside = cells.Contains(-1);
            if (isOutside) continue;

            // One item for each side along the edge of the shape: the cell on the other side, or -1 for a wall.
            var cellsBeyondSides = cells
                .SelectMany(cell => IndicesOfNeighbours(room[cell], tiling, room))
                .Where(cell => !cells.Contains(cell))
                .ToList();
            var wallCount = cellsBeyondSides.Count(cell => cell < 0);
            placements.Add(new(MaskOf(cells), MaskOf(cellsBeyondSides), wallCount, SideCount: cellsBeyondSides.Count));
        }
        return [.. placements];
    }

    /// <summary>Returns the index in the room of each cell that touches the given one, and -1 for each cell outside the room.</summary>
    static IEnumerable<int> IndicesOfNeighbours(Cell cell, Tiling tiling, List<Cell> room) =>
        tiling.NeighboursOf(cell).Select(neighbour => room.IndexOf(neighbour));

    /// <summary>Returns the bit mask of the cells with the given indices. Negative indices are ignored.</summary>
    static ulong MaskOf(IEnumerable<int> cells) => cells.Where(cell => cell >= 0).Aggregate(0UL, (mask, cell) => mask | (1UL << cell));

    /// <summary>
    /// Returns how many drags a curious child needs. The child places large shapes first, and may put a shape where others lie. These then
    /// return to the tray.
    /// </summary>
    /// <param name="placements">The possible positions of each shape.</param>
    static int CountDrags(Placement[][] placements, Dice dice)
    {
        // The cells that each shape covers now, or 0 for shapes in the tray.
        var coveredByShape = new ulong[placements.Length];
        for (var dragCount = 0; dragCount < MaxDrags; dragCount++)
        {
            if (!coveredByShape.Contains(0UL)) return dragCount;

            var covered = coveredByShape.Aggregate(0UL, (all, cells) => all | cells);
            var possibleDrags = from shape in Enumerable.Range(0, placements.Length)
                                where coveredByShape[shape] == 0
                                from placement in placements[shape]
                                select (Shape: shape, Placement: placement);
            var (nextShape, chosen) = possibleDrags.MinBy(drag => Reluctance(drag.Placement, covered));
            coveredByShape = Array.ConvertAll(coveredByShape, cells => (cells & chosen.Cells) == 0 ? cells : 0);
            coveredByShape[nextShape] = chosen.Cells;
        }
        return MaxDrags;

        // Returns a number that is lower for positions that the child finds more promising.
        float Reluctance(Placement placement, ulong covered)
        {
            var displacedShapes = coveredByShape.Count(cells => (cells & placement.Cells) != 0);
            // The more shapes the child would have to place again, the more likely they avoid the position.
            var randomAversion = dice.Range(0f, 0.5f + displacedShapes * 4);
            return randomAversion - placement.SnugnessAmong(covered) - BitOperations.PopCount(placement.Cells) * 0.1f;
        }
    }
}
