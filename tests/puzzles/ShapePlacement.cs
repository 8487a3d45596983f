using Whale.PlacementPuzzles.BlockPuzzle;

namespace Whale.Tests.Puzzles;

/// <summary>
/// A position where a shape can lie. Sets of cells are bit masks, in which each bit stands for a cell of the room.
/// </summary>
/// <param name="Cells">The cells that the shape covers.</param>
/// <param name="Neighbours">The cells that touch the shape.</param>
/// <param name="WallCount">Number of sides of the shape's outline that touch a wall.</param>
/// <param name="SideCount">Number of all sides of the outline.</param>
readonly record struct ShapePlacement(ulong Cells, ulong Neighbours, int WallCount, int SideCount)
{
    /// <summary>
    /// Returns roughly which fraction of the shape's sides touches walls or other shapes. A covered cell that touches two sides counts only
    /// once.
    /// </summary>
    /// <param name="covered">The cells that the other shapes cover.</param>
    public float SnugnessAmong(ulong covered)
    {
        var coveredNeighbours = BitOperations.PopCount(covered & Neighbours);
        return (float)(WallCount + coveredNeighbours) / SideCount;
    }

    /// <summary>Returns all positions in the room where a shape can lie.</summary>
    public static ShapePlacement[] AllOf(Cell[] shape, Tiling tiling, List<Cell> room)
    {
        var placements = new List<ShapePlacement>();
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

    /// <summary>Returns the cells of the room that touch the given one.</summary>
    public static ulong NeighboursOf(Cell cell, Tiling tiling, List<Cell> room) => MaskOf(IndicesOfNeighbours(cell, tiling, room));

    /// <summary>Returns the index in the room of each cell that touches the given one, and -1 for each cell outside the room.</summary>
    static IEnumerable<int> IndicesOfNeighbours(Cell cell, Tiling tiling, List<Cell> room) =>
        tiling.NeighboursOf(cell).Select(neighbour => room.IndexOf(neighbour));

    /// <summary>Returns the bit mask of the cells with the given indices. Negative indices are ignored.</summary>
    static ulong MaskOf(IEnumerable<int> cells) => cells.Where(cell => cell >= 0).Aggregate(0UL, (mask, cell) => mask | (1UL << cell));
}
