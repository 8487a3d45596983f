namespace Whale.Characters;

/// <summary>Shows the points of the last run each time its page opens.</summary>
sealed class ScoreResult : Component
{
    /// <summary>A trophy after a new record, otherwise a star.</summary>
    public Picture prize;

    public Label score;

    /// <summary>The best score, or the announcement that this run has beaten it.</summary>
    public Label best;

    protected override void OnEnable()
    {
        var scoreManager = ScoreManager.Instance!;
        score.Text = $"{scoreManager.Score}";
        if (scoreManager.HasNewHighScore)
        {
            prize.Art = Art.Emoji("trophy");
            best.Text = "新纪录！";
            best.Tint = Theme.Coral;
        }
        else
        {
            prize.Art = Art.Emoji("star");
            best.Text = $"最高分 {scoreManager.HighScore}";
            best.Tint = Theme.Ink;
        }
    }
}
