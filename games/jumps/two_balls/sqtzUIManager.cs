namespace Whale.Jumps.TwoBalls;

/// <summary>The game's pages, and what is written on them.</summary>
public sealed class sqtzUIManager : Component
{
    public Node startPanel, gamePanel, overPanel, characterSelectionUI, soundPage;
    public Button playBtn, restartBtn;
    public Label score, finalScore, bestScore;

    protected override void OnStart() => ScoreManager.Instance!.ScoreUpdated.Add(points =>
    {
        score.Text = $"{points}";
        if (points > 0) score.Pop();
    });

    public void ShowStartUI() => startPanel.Open();
    public void ShowGameUI(Action back) => gamePanel.Open(back);

    public void ShowGameOverUI(Action back)
    {
        var points = ScoreManager.Instance!;
        finalScore.Text = $"{points.Score}";
        bestScore.Text = points.HasNewHighScore ? "新纪录！" : $"最高分 {points.HighScore}";
        overPanel.Open(back);
        if (points.HasNewHighScore) Celebrate();
    }
}
