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
        Put(highScoreMarker, "最高分", game.HighScore, isShown: game.HighScore > 0);
        Put(averageScoreMarker, "平均分", game.AverageScore, isShown: game.AverageScore > 0 && game.AverageScore != game.HighScore);
    }

    void Put(Node marker, string name, int score, bool isShown)
    {
        marker.SetText($"{name}: {score}");
        var height = gameCamera.WorldToScreen(new(gameCamera.Node.Position.X, 0, score)).Y - Screen.Size.Y / 2;
        marker.IsActive = isShown && MathF.Abs(height) < Screen.Size.Y / 2;
        marker.LocalPosition2D = marker.LocalPosition2D with { Y = height };
    }
}
