namespace Whale.SportsBoard;

/// <summary>The start panel, and what stands beside the board: who plays, whose turn it is, and how the game ended.</summary>
public abstract class BoardGameScreens : Component
{
    const float WaitingSize = 0.8f;

    public Node startPanel, gamePanel, losePanel, child, computer;
    public Button startButton, restartButton, againButton;
    public Label stateText, computerText, endText;
    public Picture winImage;

    /// <summary>Begins a game, also while another one runs.</summary>
    protected abstract void StartGame();

    /// <summary>Leaves the game for the start panel.</summary>
    protected abstract void StopGame();

    protected override void OnStart()
    {
        foreach (var button in (ReadOnlySpan<Button>)[startButton, restartButton, againButton]) button.OnClick(StartGame);
    }

    public void ShowStart() => startPanel.Open();

    protected void ShowGame()
    {
        winImage.Node.Hide();
        gamePanel.Open(back: StopGame);
    }

    /// <summary>The one whose turn it is stands out.</summary>
    protected void ShowTurn(bool isChilds)
    {
        Highlight(child, isChilds);
        Highlight(computer, !isChilds);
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

    /// <summary>The picture grows over the board when the end has been seen.</summary>
    public void ShowWin()
    {
        Sound.Play(Sounds.Win);
        Celebrate();
        winImage.Node.Show();
        winImage.Node.Zoom = 0;
        winImage.ScaleTo(1, 0.4f).Delay(1.2f).Ease(Ease.OutBack);
    }

    public void ShowLoss()
    {
        Sound.Play(Sounds.Lose);
        ShowEnd("你输了！");
    }

    public void ShowDraw() => ShowEnd("平局！");

    void ShowEnd(string message)
    {
        endText.Text = message;
        losePanel.Open(back: StopGame);
    }
}
