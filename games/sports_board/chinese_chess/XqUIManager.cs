namespace Whale.SportsBoard.ChineseChess;

/// <summary>Also warns the child whose general is in check.</summary>
public sealed class XqUIManager : BoardGameScreens
{
    const float CheckWarningDuration = 1;

    public Label checkWarningText;

    protected override void StartGame() => XqGameManager.Instance!.StartGame();

    protected override void StopGame()
    {
        HideCheckWarning();
        XqGameManager.Instance!.InitGame();
    }

    public void ShowGame(string difficulty)
    {
        computerText.Text = difficulty;
        HideCheckWarning();
        ShowGame();
    }

    public void ShowTurn(XqPieceColor turn)
    {
        stateText.Text = turn == XqPieceColor.Red ? "红方回合" : "黑方回合";
        ShowTurn(isChilds: turn == XqPieceColor.Red);
    }

    public void ShowCheckWarning()
    {
        Cancel(HideCheckWarning);
        checkWarningText.Node.Show();
        checkWarningText.Pop();
        Sound.Play(Sounds.Knock);
        After(CheckWarningDuration, HideCheckWarning);
    }

    void HideCheckWarning() => checkWarningText.Node.Hide();
}
