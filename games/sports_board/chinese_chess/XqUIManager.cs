namespace Whale.SportsBoard.ChineseChess;

/// <summary>The start panel, and what stands beside the board: whose turn it is, a warning, and how the game ended.</summary>
public sealed class XqUIManager : Component
{
    const float WaitingSize = 0.8f;
    const float CheckWarningDuration = 1;

    public Node startPanel, gamePanel, losePanel;
    public Label turnText, difficultyText, checkWarningText, endText;
    public Button startButton, restartButton, losePlayAgainButton;
    public Picture winImage;

    /// <summary>Who plays: the one whose turn it is stands out.</summary>
    public Node child, computer;

    protected override void OnStart()
    {
        foreach (var button in (ReadOnlySpan<Button>)[startButton, restartButton, losePlayAgainButton])
            button.OnClick(XqGameManager.Instance!.StartGame);
    }

    public void ShowStart() => startPanel.Open();

    public void ShowGame(string difficulty)
    {
        difficultyText.Text = difficulty;
        winImage.Node.Hide();
        HideCheckWarning();
        gamePanel.Open(back: XqGameManager.Instance!.InitGame);
    }

    public void ShowTurn(XqPieceColor turn)
    {
        turnText.Text = turn == XqPieceColor.Red ? "红方回合" : "黑方回合";
        Highlight(child, turn == XqPieceColor.Red);
        Highlight(computer, turn == XqPieceColor.Black);
    }

    static void Highlight(Node who, bool isOn)
    {
        who.StopTweens();
        if (isOn)
        {
            who.Zoom = 1;
            who.ScaleTo(1.08f, 0.5f).Ease(Ease.InOut).Swing().Repeat();
        }
        else who.ScaleTo(WaitingSize, 0.2f);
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

    public void ShowEnd(XqGameManager.GameState state)
    {
        Sound.Play(state == XqGameManager.GameState.RedWin ? Sounds.Win : Sounds.Lose);
        if (state == XqGameManager.GameState.RedWin)
        {
            Celebrate();
            winImage.Node.Show();
            winImage.Node.Zoom = 0;
            winImage.ScaleTo(1, 0.4f).Delay(1.2f).Ease(Ease.OutBack);
            return;
        }
        endText.Text = state == XqGameManager.GameState.Draw ? "平局！" : "你输了！";
        losePanel.Open(back: XqGameManager.Instance!.InitGame);
    }
}
