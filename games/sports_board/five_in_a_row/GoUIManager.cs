namespace Whale.SportsBoard.FiveInARow;

public sealed class GoUIManager : BoardGameScreens
{
    protected override void StartGame() => GoGameManager.Instance!.StartNewGame();
    protected override void StopGame() => GoGameManager.Instance!.Stop();

    public void ShowGame(int level)
    {
        stateText.Text = $"挑战：{level}";
        ShowGame();
    }

    public void ShowTurn(Player player) => ShowTurn(isChilds: player == Player.Black);
}
