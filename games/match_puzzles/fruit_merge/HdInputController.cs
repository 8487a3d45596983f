namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>Turns the buttons into moves and drops of the held fruit.</summary>
public sealed class HdInputController : Component
{
    public HdGameManager? gameManager;
    public Button? leftButton, rightButton, dropButton;
    public float moveSpeed = 3;

    protected override void OnStart()
    {
        if (!gameManager) Log.Error("场景中找不到游戏管理器！");
        else if (dropButton) dropButton.Pressed.Add(gameManager.DropCurrentFruit);
    }

    protected override void OnUpdate()
    {
        if (!gameManager) return;
        if (leftButton && leftButton.IsPressed) gameManager.MoveCurrentFruit(-moveSpeed);
        else if (rightButton && rightButton.IsPressed) gameManager.MoveCurrentFruit(moveSpeed);
    }
}
