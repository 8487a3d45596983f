namespace Whale.Runners.TrunkRunner;

/// <summary>The game's pages, and what is written on them.</summary>
public sealed class ymxzUIManager : Component
{
    public Node startPanel, gamePanel, overPanel, soundPage;
    public Button startButton, againButton;
    public Label score, finalScore, bestScore;

    /// <summary>Shows which way the next tap rolls the trunk.</summary>
    public Picture direction;

    protected override void OnStart() => ScoreManager.Instance!.ScoreUpdated.Add(points =>
    {
        score.Text = $"{points}";
        if (points > 0) score.Pop(1.1f);
    });

    public void ShowDirection(int way) => direction.ScaleTo(new Vector3(1, way, 1), 0.3f).Ease(Ease.OutBack);

    public void ShowGameOverUI(Action back)
    {
        var points = ScoreManager.Instance!;
        finalScore.Text = $"{points.Score}";
        bestScore.Text = points.HasNewHighScore ? "新纪录！" : $"最高分 {points.HighScore}";
        overPanel.Open(back);
        if (points.HasNewHighScore) Celebrate();
    }
}
