namespace Whale.Shooters.BlockShooter;

/// <summary>
/// The whale. It swims from column to column, and rests only in the middle of a column. The player steers the whale with the buttons or
/// touches a column.
/// </summary>
public sealed class BlPlayerController : Component
{
    static readonly Vector2 Start = new(0, -3.7f);

    /// <summary>Units per second.</summary>
    const float moveSpeed = 14;

    public Button leftMoveButton, rightMoveButton;

    /// <summary>Centre of the column to which the whale swims.</summary>
    float goal;

    bool isSlipping;

    /// <summary>
    /// Whether the whale rests below a column of blocks. The whale only shoots while it rests, so that the player has to aim.
    /// </summary>
    public bool IsResting => Node.Position2D.X == goal;

    public void ResetPosition()
    {
        this.StopTweens();
        isSlipping = false;
        goal = World.Find<BlBlockManager>()!.ColumnAt(0);
        Node.Position2D = Start with { X = goal };
    }

    protected override void OnUpdate()
    {
        if (isSlipping || World.Find<BlGameManager>() is not { IsPlaying: true } game) return;
        var (x, columns) = (Node.Position2D.X, game.blockManager);
        var steered = Steering.ByButtons(leftMoveButton, rightMoveButton);
        if (steered != 0) goal = columns.ColumnAt(x + steered * BlBlockManager.blockSize * 0.51f);
        else if (World.Pointer.IsHeldInWorld) goal = columns.ColumnAt(World.Pointer.ScreenToWorld(Input.PointerPosition).X);

        var step = moveSpeed * Time.Delta;
        var next = Node.Position2D with { X = x + Math.Clamp(goal - x, -step, step) };
        if (next.X != x && IsFree(next)) Node.Position2D = next;
    }

    /// <summary>Moves the whale into the gap next to the block that it has touched, or ends the round if there is no gap.</summary>
    protected override void OnContactStart(Contact contact)
    {
        if (isSlipping || contact.OtherNode.Get<BlBlock>() == null || World.Find<BlGameManager>() is not { IsPlaying: true } game) return;
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            var gap = game.blockManager.ColumnAt(contact.OtherNode.Position2D.X + side * BlBlockManager.blockSize);
            if (!IsFree(Node.Position2D with { X = gap })) continue;
            (goal, isSlipping) = (gap, true);
            this.MoveToLocal(Node.Position2D with { X = gap }, 0.2f).Then(() => isSlipping = false);
            Sound.Play(Sounds.Whoosh);
            return;
        }
        game.GameOver();
    }

    /// <summary>Returns whether the whale fits at a position without touching a block.</summary>
    bool IsFree(Vector2 position) =>
        !World.Physics2D.OverlapCircle(position, Node.Get<CircleCollider>()!.Radius + 0.1f).Exists(met => met.Node.Get<BlBlock>() != null);
}
