namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>
/// Moves and drops the held fruit, with the buttons or the finger. The fruit follows the finger, and drops when the finger is lifted.
/// </summary>
public sealed class HdInputController : Component
{
    const float FingerSpeed = 12;
    const float moveSpeed = 3;

    public HdGameManager gameManager;
    public Button leftButton, rightButton, dropButton;

    /// <summary>Horizontal position that the held fruit follows, or null before a touch.</summary>
    float? goal;

    protected override void OnStart() => dropButton.OnPress(gameManager.DropCurrentFruit);

    protected override void OnUpdate()
    {
        var direction = Steering.ByButtons(leftButton, rightButton);
        if (direction != 0) gameManager.MoveCurrentFruit(direction * moveSpeed);
        if (direction == 0 && gameManager.GetCurrentFruit() is { } fruit) FollowFinger(fruit.Node);
        else goal = null;
    }

    void FollowFinger(Node fruit)
    {
        var finger = World.Pointer.ScreenToWorld(Input.PointerPosition).X;
        if (World.Pointer.IsHeldInWorld && (goal != null || MathF.Abs(finger) < FruitMergeScene.HalfWidth)) goal = HdGameManager.ClampToReach(finger);
        if (goal is not { } x) return;
        var offset = x - fruit.Position2D.X;
        gameManager.MoveCurrentFruit(Math.Clamp(offset * 20, -FingerSpeed, FingerSpeed));
        if (MathF.Abs(offset) < 0.05f && !Input.IsPointerDown) gameManager.DropCurrentFruit();
    }
}
