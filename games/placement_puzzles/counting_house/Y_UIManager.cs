namespace Whale.PlacementPuzzles.CountingHouse;

/// <summary>The pages of the game, the countdown and the numbers to choose from.</summary>
public sealed class Y_UIManager : Component
{
    static readonly Color[] ButtonColors = [Theme.Blue, Theme.Green, Theme.Amber, Theme.Purple];

    public required Node startPanel, gamePanel, victoryPanel, gameOverPanel;
    public required Button startButton, retryButton, restartButton;
    public required Label countdownText, levelText, resultText;

    /// <summary>The question, and the row in which the answers stand.</summary>
    public required Node question, answerOptionsContainer;

    public void ShowStartPanel() => startPanel.Open();

    public void ShowGamePanel(int level)
    {
        gamePanel.Open();
        question.Hide();
        levelText.Text = $"关卡: {level}";
    }

    public void UpdateCountdown(int seconds)
    {
        countdownText.Text = $"{seconds}";
        countdownText.Pop();
    }

    public void HideCountdown() => countdownText.Text = "";

    public void ShowAnswerOptions(List<int> options, Action<int> choose)
    {
        question.Show();
        foreach (var button in answerOptionsContainer.Children) button.Destroy();
        foreach (var option in options)
        {
            var button = answerOptionsContainer.Put(Button($"{option}", ButtonColors[answerOptionsContainer.Children.Count()], () => choose(option)));
            button.Node.GetBelow<Label>()!.FontSize = Theme.NumberSize;
        }
    }

    public void ShowVictoryPanel()
    {
        victoryPanel.Open();
        Sound.Play(Sounds.Win);
        Celebrate();
    }

    public void ShowGameOverPanel(int correctAnswer)
    {
        gameOverPanel.Open();
        resultText.Text = $"很遗憾，答错了\n正确答案是：{correctAnswer}";
        Sound.Play(Sounds.Lose);
    }
}
