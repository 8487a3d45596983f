namespace Whale.Runners.ZigZagTunnel;

/// <summary>Shows the score. Markers beside the path show how far the best run and an average run got.</summary>
public sealed class sdcyGameUI : Component
{
    public sdcyGameManager game;
    public Camera gameCamera;
    public Label currentScoreText;
    public Node highScoreMarker, averageScoreMarker;

    protected override void OnUpdate()
    {
        currentScoreText.Text = $"{game.CurrentScore}";
        var hasHighScore = game.HighScore > 0;
        // Two markers at the same position would hide each other.
        var hasOtherAverage = game.AverageScore > 0 && game.AverageScore != game.HighScore;
        UpdateMarker(highScoreMarker, "最高分", game.HighScore, hasHighScore);
        UpdateMarker(averageScoreMarker, "平均分", game.AverageScore, hasOtherAverage);
    }

    /// <summary>Moves a marker to the position of a score beside the path, and hides it if this position is off-screen.</summary>
    void UpdateMarker(Node marker, string name, int score, bool isShown)
    {
        marker.SetText($"{name}: {score}");
        // The score grows with the distance along the path, which is z in the world.
        var worldPosition = new Vector3(gameCamera.Node.Position.X, 0, score / game.scoreMultiplier);
        var y = gameCamera.WorldToScreen(worldPosition).Y - Screen.Size.Y / 2;
        var isOnScreen = MathF.Abs(y) < Screen.Size.Y / 2;
        marker.IsActive = isShown && isOnScreen;
        marker.LocalPosition2D = marker.LocalPosition2D with { Y = y };
    }
}
