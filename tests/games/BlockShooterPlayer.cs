using Whale.Shooters.BlockShooter;

namespace Whale.Tests.Games;

/// <summary>Sprays blocks as a child would: prefers small numbers that are near, and flees into a gap if the next row is close.</summary>
sealed class BlockShooterPlayer(Play play)
{
    const float RowHeight = 1;

    /// <summary>A block that has sunk this far below the whale can no longer touch it.</summary>
    const float TouchingDistance = 1.3f;

    /// <summary>The whale flees into a gap if a row is at most this far above it.</summary>
    const float FleeingDistance = 5;

    /// <summary>To save one hit, the whale would swim this far.</summary>
    const float DetourPerHit = 4;

    /// <summary>The block that the child sprays.</summary>
    BlBlock? target;

    /// <summary>Horizontal position of the column to which the child has last sent the whale.</summary>
    float whaleColumnX;

    Vector2 WhalePosition => play.Get<BlGameManager>().playerController.Node.Position2D;

    /// <summary>Sends the whale below the block that is best to spray, or into a gap if the next row is about to reach the whale.</summary>
    public void SprayBestBlock(SimulatedChild child)
    {
        var lowestRow = FindLowestRow();
        if (!lowestRow.Contains(target!)) target = lowestRow.MinBy(CostOf);

        var gaps = GapsIn(lowestRow);
        var isRowClose = lowestRow.Exists(block => block.Node.Position2D.Y < WhalePosition.Y + FleeingDistance);
        if (isRowClose && gaps.Count > 0) whaleColumnX = gaps.MinBy(DistanceToWhaleColumn);
        else if (target) whaleColumnX = target.Node.Position2D.X;
        child.Tap(play.World.Viewport.WorldToScreen(new(whaleColumnX, 2, 0))); // The height doesn't matter.
    }

    /// <summary>Returns the lowest blocks that can still touch the whale.</summary>
    List<BlBlock> FindLowestRow()
    {
        var blocks = play.World.FindAll<BlBlock>();
        var dangerousBlocks = blocks.FindAll(block => block.Node.Position2D.Y > WhalePosition.Y - TouchingDistance);
        if (dangerousBlocks.Count == 0) return [];
        var rowY = dangerousBlocks.Min(block => block.Node.Position2D.Y);
        return dangerousBlocks.FindAll(block => block.Node.Position2D.Y < rowY + RowHeight);
    }

    /// <summary>Returns a block's cost, which is the lowest for a small number that is near.</summary>
    float CostOf(BlBlock block) => block.value * DetourPerHit + DistanceToWhaleColumn(block.Node.Position2D.X);

    float DistanceToWhaleColumn(float x) => MathF.Abs(x - whaleColumnX);

    /// <summary>Returns the horizontal positions of the columns that have no block in this row.</summary>
    List<float> GapsIn(List<BlBlock> row)
    {
        int[] columns = [-3, -2, -1, 0, 1, 2, 3]; // counted from the middle
        var columnPositions = columns.Select(column => column * play.Get<BlBlockManager>().ColumnWidth);
        return [.. columnPositions.Where(x => !row.Exists(block => MathF.Abs(block.Node.Position2D.X - x) < 1))];
    }
}
