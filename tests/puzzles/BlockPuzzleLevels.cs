using Whale.PlacementPuzzles.BlockPuzzle;
using Whale.Tests.LevelMakers;
// The cells that are covered, and the shapes that have been placed. Each cell and each shape is one bit.
using State = (ulong Covered, int PlacedShapes);

namespace Whale.Tests.Puzzles;

/// <summary>The levels of BlockPuzzle, in which the child fills a room with shapes. Measures how hard they are.</summary>
static class BlockPuzzleLevels
{
    /// <summary>Number of drags that count as one try. The number of tries measures how hard a level is.</summary>
    const float DragsInTry = 3;

    /// <summary>The first packs have fewer shapes in each level than the others.</summary>
    const int EasyPackCount = 3;

    public static LevelList[] Lists { get; } = [.. PtPackInfo.All.Select(CreateList)];

    static LevelList CreateList(PtPackInfo pack, int index)
    {
        var isEasy = index < EasyPackCount;
        var shapesInFirstLevel = isEasy ? 3 : 5;
        return new(
            "BlockPuzzle",
            pack.LevelCount,
            pack.PathOf,
            Load: number => LevelFile.Read(pack.PathOf(number), Describe),
            Make: (number, seed) => Describe(BlockPuzzleMaker.Make(pack.Tiling, shapesInFirstLevel, number, seed)),
            TargetTries: isEasy ? (1.3, 10) : (3, 20))
        {
            Name = pack.packName,
        };
    }

    static PuzzleLevel Describe(string line)
    {
        var level = new PtLevelData(line);
        return new(line, FingerprintOf(level), MeasureTries: () => TriesOf(level));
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
            // A triangle points up or down depending on whether X + Y is odd. So there is one position for odd cells and one for even ones.
            var isOdd = (firstCell.X + firstCell.Y) % 2 != 0;
            var target = isOdd ? new Cell(8, 9) : new Cell(8, 8);
            return string.Concat(shape.Select(cell => $"{level.Tiling.Moved(cell, firstCell, target)}"));
        }
    }

    /// <summary>Returns the average number of tries to win the level, for each <see cref="PlayStyle"/>.</summary>
    static double[] TriesOf(PtLevelData level)
    {
        var room = level.Cells.Where(cell => level.TypeOf(cell) == CellType.Normal).ToList();
        var placements = level.Shapes.Select(shape => ShapePlacement.AllOf(shape, level.Tiling, room)).ToArray();
        var neighbours = room.Select(cell => ShapePlacement.NeighboursOf(cell, level.Tiling, room)).ToArray();
        var allShapes = (1 << placements.Length) - 1; // one bit for each
        return TrialAndErrorPlayer.Tries(
            start: (Covered: 0UL, PlacedShapes: 0),
            MovesFrom,
            isWon: state => state.PlacedShapes == allShapes,
            // A hasty child makes these moves, and only takes back the latest shapes when stuck. A curious child also replaces earlier
            // shapes, so ShapeDragger simulates them separately.
            triesOfCuriousChild: dice => new ShapeDragger(placements, dice).CountDrags() / DragsInTry);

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
                var freeNeighbours = neighbours[cell] & ~covered;
                if (isFree && freeNeighbours == 0) return true;
            }
            return false;
        }
    }
}
