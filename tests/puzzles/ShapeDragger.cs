namespace Whale.Tests.Puzzles;

/// <summary>
/// Simulates a curious child who fills a room with shapes. The child places large shapes first, and may put a shape where others lie. These
/// then return to the tray.
/// </summary>
/// <param name="placements">The possible positions of each shape.</param>
sealed class ShapeDragger(ShapePlacement[][] placements, Dice dice)
{
    /// <summary>The child gives up after this many drags.</summary>
    const int MaxDrags = 900;

    /// <summary>The cells that each shape covers now, as a bit mask. It is 0 for shapes in the tray.</summary>
    readonly ulong[] coveredByShape = new ulong[placements.Length];

    /// <summary>Solves the level, and returns how many drags the child has needed.</summary>
    public int CountDrags()
    {
        for (var dragCount = 0; dragCount < MaxDrags; dragCount++)
        {
            var isSolved = !coveredByShape.Contains(0UL);
            if (isSolved) return dragCount;
            var (shape, placement) = ChooseDrag();
            Drag(shape, placement);
        }
        return MaxDrags;
    }

    (int Shape, ShapePlacement Placement) ChooseDrag()
    {
        var covered = coveredByShape.Aggregate(0UL, (all, cells) => all | cells);
        var possibleDrags = from shape in Enumerable.Range(0, placements.Length)
                            where coveredByShape[shape] == 0
                            from placement in placements[shape]
                            select (Shape: shape, Placement: placement);
        return possibleDrags.MinBy(drag => Reluctance(drag.Placement, covered));
    }

    /// <summary>Returns a number that is lower for positions that the child finds more promising.</summary>
    /// <param name="covered">The cells that all shapes together cover.</param>
    float Reluctance(ShapePlacement placement, ulong covered)
    {
        var displacedShapes = coveredByShape.Count(cells => (cells & placement.Cells) != 0);
        // The more shapes the child would have to place again, the more likely they avoid the position.
        var randomAversion = dice.Range(0f, 0.5f + displacedShapes * 4);
        var sizeAppeal = BitOperations.PopCount(placement.Cells) * 0.1f;
        return randomAversion - placement.SnugnessAmong(covered) - sizeAppeal;
    }

    /// <summary>Places a shape, and returns those in its way to the tray.</summary>
    void Drag(int shape, ShapePlacement placement)
    {
        for (var i = 0; i < coveredByShape.Length; i++)
        {
            var isInTheWay = (coveredByShape[i] & placement.Cells) != 0;
            if (isInTheWay) coveredByShape[i] = 0;
        }
        coveredByShape[shape] = placement.Cells;
    }
}
