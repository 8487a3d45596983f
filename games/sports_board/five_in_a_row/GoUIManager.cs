namespace Whale.SportsBoard.FiveInARow;

/// <summary>The start panel, and what stands beside the board: whose turn it is, the level, and how the game ended.</summary>
public sealed class GoUIManager : Component
{
    const float WaitingSize = 0.75f;

    public Node startPanel, gamePanel, losePanel;
    public Label gameStateText, levelText;
    public Button startButton, restartButton, loseRestartButton;
    public Picture winImage;

    /// <summary>Who plays: the one whose turn it is stands out.</summary>
    public Node child, computer;

    protected override void OnStart()
    {
        foreach (var button in (ReadOnlySpan<Button>)[startButton, restartButton, loseRestartButton])
            button.OnClick(() => GoGameManager.Instance!.StartNewGame());
        startPanel.ShowInsteadOf(gamePanel, losePanel);
    }

    public void ShowGame(int level)
    {
        levelText.Text = $"挑战：{level}";
        winImage.Node.Hide();
        gamePanel.ShowInsteadOf(startPanel, losePanel);
    }

    public void ShowTurn(Player player)
    {
        Highlight(child, player == Player.Black);
        Highlight(computer, player == Player.White);
    }

    /// <summary>The picture grows over the board when the winning stones have been seen.</summary>
    public void ShowWin()
    {
        Celebrate();
        winImage.Node.Show();
        winImage.Node.Zoom = 0;
        winImage.ScaleTo(1, 0.4f).Delay(1.2f).Ease(Ease.OutBack);
    }

    public void ShowLose(string message)
    {
        gameStateText.Text = message;
        losePanel.ShowInsteadOf(gamePanel);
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
}
