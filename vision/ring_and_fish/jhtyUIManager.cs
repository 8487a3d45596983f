namespace Whale.Vision.RingAndFish;

public sealed class jhtyUIManager : Component
{
    public Node? selectionPanel, gamePanel, gameOverPanel;
    public Label? selectionModeText, scoreText, timerText, finalScoreText;
    public Button? confirmButton, separateButton, retestButton, playAgainButton;

    /// <summary>What is there while the ring rests, and once its halves have set out.</summary>
    public Node? restingPage, separatedPage;

    public void ShowSelectionPanel(bool isGathering)
    {
        selectionPanel.Open();
        restingPage.ShowInsteadOf(separatedPage);
        separateButton.SetPicture(Signs.Play);
        selectionModeText.SetText(isGathering ? "当前检测集合范围" : "当前检测散开范围");
    }

    public void ShowSeparation(bool isGoingOn)
    {
        separatedPage.ShowInsteadOf(restingPage);
        separateButton.SetPicture(isGoingOn ? Signs.Pause : Signs.Play);
    }

    public void ShowGamePanel() => gamePanel.Open();
    public void UpdateScore(int score) => scoreText.SetText($"{score}");
    public void UpdateTimer(float remainingTime) => timerText.SetText(remainingTime.ToClock());

    public void ShowGameOverPanel(int finalScore)
    {
        gameOverPanel.Open();
        finalScoreText.SetText($"最终分数: {finalScore}");
    }
}
