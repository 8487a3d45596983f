namespace Whale.Characters;

/// <summary>Writes on a page what a run has come to, whenever it opens.</summary>
sealed class ScoreResult : Component
{
    public Label score, best;

    protected override void OnEnable()
    {
        var points = ScoreManager.Instance!;
        score.Text = $"{points.Score}";
        best.Text = points.HasNewHighScore ? "新纪录！" : $"最高分 {points.HighScore}";
    }
}
