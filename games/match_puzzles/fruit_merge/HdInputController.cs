namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>
/// Moves and drops the held fruit, with the buttons or the finger. The fruit follows the finger, and drops when the finger is lifted.
/// </summary>
public sealed class HdInputController : Component
{
    /// <summary>Highest speed at which the fruit follows the finger, in units per second.</summary>
    const float MaxFollowSpeed = 12;

    /// <summary>Speed at which the buttons move the fruit, in units per second.</summary>
    public float moveSpeed = 3;

    public HdGameManager gameManager;
    public Button leftButton, rightButton, dropButton;

    /// <summary>Horizontal position to which the held fruit moves, or null before a touch.</summary>
    float? goalX;

    protected override void OnStart() => dropButton.OnPress(gameManager.DropCurrentFruit);

    protected override void OnUpdate()
    {
        var direction = Steering.ByButtons(leftButton, rightButton);
        if (direction != 0)
        {
            goalX = null;
            gameManager.MoveCurrentFruit(speed: direction * moveSpeed);
        }
        else if (gameManager.GetCurrentFruit() is { } fruit)
        {
            FollowFinger(fruit.Node);
        }
        else
        {
            goalX = null;
        }
    }

    void FollowFinger(Node fruit)
    {
        // A touch beside the box has no effect, but a finger that has begun inside may leave the box.
        var fingerX = World.Pointer.PositionInWorld.X;
        var isInsideBox = MathF.Abs(fingerX) < FruitMergeScene.HalfWidth;
        var isFollowing = goalX != null;
        if (World.Pointer.IsHeldInWorld && (isInsideBox || isFollowing)) goalX = HdGameManager.ClampFruitX(fingerX);
        if (Input.IsInterrupted) goalX = null;
        if (goalX is not { } x) return;

        // The fruit slows down before it arrives.
        var offset = x - fruit.Position2D.X;
        var speed = Math.Clamp(offset * 20, -MaxFollowSpeed, MaxFollowSpeed);
        gameManager.MoveCurrentFruit(speed);
        var hasArrived = MathF.Abs(offset) < 0.05f;
        // A finger that has slid onto a button no longer moves the fruit, but it isn't lifted yet.
        var isFingerLifted = !Input.IsPointerHeld;
        if (hasArrived && isFingerLifted) gameManager.DropCurrentFruit();
    }
}
