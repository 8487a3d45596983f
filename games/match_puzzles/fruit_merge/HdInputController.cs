namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>Turns the buttons into moves and drops of the held fruit.</summary>
public sealed class HdInputController : Component
{
    public HdGameManager gameManager;
    public Button leftButton, rightButton, dropButton;
    public float moveSpeed = 3;

    protected override void OnStart() => dropButton.OnPress(gameManager.DropCurrentFruit);

    protected override void OnUpdate()
    {
        var way = Steering.Between(leftButton, rightButton);
        if (way != 0) gameManager.MoveCurrentFruit(way * moveSpeed);
    }
}
