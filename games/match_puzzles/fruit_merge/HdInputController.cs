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
        var way = Steering.Between(leftButton, rightButton);
        if (gameManager && way != 0) gameManager.MoveCurrentFruit(way * moveSpeed);
    }
}
