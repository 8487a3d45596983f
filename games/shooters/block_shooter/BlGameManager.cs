namespace Whale.Shooters.BlockShooter;

/// <summary>Runs the round until a block sinks onto the whale. All moving objects except the whale are children of this node.</summary>
public sealed class BlGameManager : Game
{
    public Node gameOverPanel;
    public Label scoreText, finalScoreText;
    public BlPlayerController playerController;
    public BlBulletManager bulletManager;
    public BlBlockManager blockManager;

    /// <summary>Number of destroyed blocks.</summary>
    public int CurrentScore { get; private set; }

    protected override void ResetRound()
    {
        StopSpawning();
        foreach (var node in Node.Children) node.Destroy();
        CurrentScore = 0;
        scoreText.Text = "0";
        playerController.ResetPosition();
    }

    protected override void Begin()
    {
        blockManager.StartBlockSpawning();
        bulletManager.StartShooting();
    }

    /// <summary>Shows a child who does nothing the block below which the whale should swim.</summary>
    protected override void OnUpdate()
    {
        var weakestBlock = blockManager.FindWeakestBlock();
        if (weakestBlock) ShowGuideHand(weakestBlock, idleSeconds: 10);
    }

    void StopSpawning()
    {
        blockManager.StopBlockSpawning();
        bulletManager.StopShooting();
    }

    public void AddScore()
    {
        if (!IsPlaying) return;
        CurrentScore++;
        scoreText.Text = $"{CurrentScore}";
        scoreText.PunchScale();
    }

    public void GameOver()
    {
        if (!IsPlaying) return;
        finalScoreText.Text = $"Score: {CurrentScore}";
        Lose(gameOverPanel, closeUpOf: playerController);
        StopSpawning();
        ShakeScreen();
        playerController.Shake(0.3f, seconds: 0.8f);
    }
}
