namespace Whale.Characters;

/// <summary>Shows the points of the last run each time its page opens.</summary>
sealed class ScoreResult : Component
{
    public Picture prize;
    public Label score, best;

    protected override void OnEnable()
    {
        var points = ScoreManager.Instance!;
        score.Text = $"{points.Score}";
        (prize.Art, best.Text, best.Tint) = points.HasNewHighScore
            ? (Art.Emoji("trophy"), "新纪录！", Theme.Coral)
            : (Art.Emoji("star"), $"最高分 {points.HighScore}", Theme.Ink);
    }
}
