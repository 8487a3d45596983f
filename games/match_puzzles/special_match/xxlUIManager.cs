namespace Whale.MatchPuzzles.SpecialMatch;

public sealed class xxlUIManager : Component
{
    public xxlGameManager game;
    public Node tutorialPanel, gamePanel, winPanel;
    public Button startButton, continueButton;
    public Label scoreText, winTitle, winText;
    public Clock clock;
    public Bar progressBar;

    public Picture goal, winPicture;

    protected override void OnStart()
    {
        startButton.OnClick(game.StartGame);
        continueButton.OnClick(game.StartGame);
    }

    void ShowTutorialPanel() => tutorialPanel.Open();

    public void ShowGamePanel() => gamePanel.Open(back: ShowTutorialPanel);

    public void ShowWinPanel(bool isWon, int score)
    {
        winTitle.Text = isWon ? "太棒了！" : "时间到！";
        winPicture.Art = isWon ? goal.Art : Art.Icon("hourglass-done");
        winText.Text = $"你得了 {score} 分！";
        winPanel.Open(back: ShowTutorialPanel);
    }

    public void UpdateScore(int current, int target)
    {
        scoreText.Text = $"{current} / {target}";
        progressBar.Share = MathF.Min(1, (float)current / target);
        progressBar.Color = Color.Lerp(Theme.Coral, Theme.Green, progressBar.Share);
        if (current > 0) goal.Pop();
    }
}
