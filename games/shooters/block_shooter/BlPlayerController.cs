namespace Whale.Shooters.BlockShooter;

/// <summary>
/// The whale. It swims from column to column, and rests only in the middle of a column. The player steers the whale with the buttons or
/// touches a column.
/// </summary>
public sealed class BlPlayerController : Component
{
    /// <summary>Vertical position at which the whale swims.</summary>
    const float WhaleY = -3.7f;

    /// <summary>Radius of the whale's collider.</summary>
    const float WhaleRadius = 0.6f;

    /// <summary>Half the height of a block's collider, if the block has the size of its template.</summary>
    const float BlockHalfHeight = 0.65f;

    /// <summary>The whale doesn't swim below a block that would touch it within this many seconds.</summary>
    const float MinSecondsToTouch = 0.5f;

    /// <summary>Units per second.</summary>
    public float moveSpeed = 14;

    public Button leftMoveButton, rightMoveButton;

    /// <summary>Centre of the column to which the whale swims.</summary>
    float goalX;

    public void ResetPosition()
    {
        // The whale may still be shaking from the end of the previous round.
        this.StopTweens();
        goalX = World.Find<BlBlockManager>()!.NearestColumnX(x: 0);
        Node.Position2D = new(goalX, WhaleY);
    }

    protected override void OnUpdate()
    {
        if (World.Find<BlGameManager>() is not { IsPlaying: true } game) return;
        ChooseColumn(game.blockManager);
        var x = Node.Position2D.X;
        var offset = FindNextStop(game.blockManager) - x;
        var maxDistance = moveSpeed * Time.Delta;
        Node.Position2D = Node.Position2D with { X = x + Math.Clamp(offset, -maxDistance, maxDistance) };
    }

    void ChooseColumn(BlBlockManager blockManager)
    {
        var buttonDirection = Steering.ByButtons(leftMoveButton, rightMoveButton);
        if (buttonDirection != 0)
        {
            goalX = NextColumnX(blockManager, buttonDirection);
        }
        else if (World.Pointer.IsHeldInWorld)
        {
            var pointer = World.Pointer.PositionInWorld;
            goalX = blockManager.NearestColumnX(pointer.X);
        }
    }

    /// <param name="direction">-1 for left, 1 for right.</param>
    float NextColumnX(BlBlockManager blockManager, float direction)
    {
        const float justOverHalf = 0.51f; // From there, the next column is nearer than the present one.
        var pointNearNextColumn = Node.Position2D.X + direction * blockManager.ColumnWidth * justOverHalf;
        return blockManager.NearestColumnX(pointNearNextColumn);
    }

    /// <summary>Returns where the whale swims now. While a row of blocks passes, it waits in the row's gap.</summary>
    float FindNextStop(BlBlockManager blockManager)
    {
        var x = Node.Position2D.X;
        var hasArrived = x == goalX;
        if (hasArrived) return goalX;

        var columnX = blockManager.NearestColumnX(x);
        var nextColumnX = NextColumnX(blockManager, MathF.Sign(goalX - x));
        var mustWait = HasLowBlock(blockManager, nextColumnX) && !HasLowBlock(blockManager, columnX);
        return mustWait ? columnX : goalX;
    }

    /// <summary>Whether a block in this column would touch the whale there, now or very soon.</summary>
    bool HasLowBlock(BlBlockManager blockManager, float columnX)
    {
        var touchingDistance = WhaleRadius + BlockHalfHeight * blockManager.BlockScale;
        var maxHeight = touchingDistance + MinSecondsToTouch * blockManager.blockFallSpeed;
        return World.FindAll<BlBlock>().Exists(IsLow);

        bool IsLow(BlBlock block)
        {
            var position = block.Node.Position2D;
            var isInColumn = MathF.Abs(position.X - columnX) < blockManager.ColumnWidth / 2;
            var heightAboveWhale = position.Y - WhaleY;
            return isInColumn && heightAboveWhale > -touchingDistance && heightAboveWhale < maxHeight;
        }
    }

    protected override void OnContactStart(Contact contact)
    {
        var isBlock = contact.OtherNode.Get<BlBlock>() != null;
        if (isBlock) World.Find<BlGameManager>()?.GameOver();
    }
}
