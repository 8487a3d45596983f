namespace Whale.Shooters.BlockShooter;

/// <summary>
/// The whale. It swims from column to column, and rests only in the middle of a column. The player steers the whale with the buttons or
/// touches a column.
/// </summary>
public sealed class BlPlayerController : Component
{
    /// <summary>Vertical position at which the whale swims.</summary>
    const float WhaleY = -3.7f;

    /// <summary>Units per second.</summary>
    const float moveSpeed = 14;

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
        var maxDistance = moveSpeed * Time.Delta;
        Node.Position2D = Node.Position2D with { X = x + Math.Clamp(goalX - x, -maxDistance, maxDistance) };
    }

    void ChooseColumn(BlBlockManager blockManager)
    {
        var buttonDirection = Steering.ByButtons(leftMoveButton, rightMoveButton);
        if (buttonDirection != 0)
        {
            const float justOverHalf = 0.51f; // From there, the next column is nearer than the present one.
            var pointNearNextColumn = Node.Position2D.X + buttonDirection * BlBlockManager.blockSize * justOverHalf;
            goalX = blockManager.NearestColumnX(pointNearNextColumn);
        }
        else if (World.Pointer.IsHeldInWorld)
        {
            var pointer = World.Pointer.PositionInWorld;
            goalX = blockManager.NearestColumnX(pointer.X);
        }
    }

    protected override void OnContactStart(Contact contact)
    {
        var isBlock = contact.OtherNode.Get<BlBlock>() != null;
        if (isBlock) World.Find<BlGameManager>()?.GameOver();
    }
}
