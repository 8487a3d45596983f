namespace Whale.Shooters.BlockShooter;

/// <summary>A round: it goes on until a block sinks onto the whale. All that moves is below its node.</summary>
public sealed class BlGameManager : Component
{
    /// <summary>Seconds in which the end is seen before the panel covers it.</summary>
    const float Farewell = 1.2f;

    public BlUIManager uiManager;
    public BlPlayerController playerController;
    public BlBulletManager bulletManager;
    public BlBlockManager blockManager;

    /// <summary>Blocks that were destroyed.</summary>
    public int CurrentScore { get; private set; }

    public bool IsPlaying { get; private set; }

    protected override void OnStart()
    {
        uiManager.startGameButton.OnClick(StartGame);
        uiManager.restartGameButton.OnClick(StartGame);
    }

    void StartGame()
    {
        Clear();
        uiManager.gamePanel.Open(back: ShowStart);
        (IsPlaying, CurrentScore) = (true, 0);
        uiManager.UpdateScoreDisplay(0);
        playerController.ResetPosition();
        blockManager.StartBlockSpawning();
        bulletManager.StartShooting();
    }

    void ShowStart()
    {
        Clear();
        uiManager.startPanel.Open();
    }

    void Clear()
    {
        Stop();
        CancelAll();
        foreach (var thing in Node.Children) thing.Destroy();
    }

    void Stop()
    {
        IsPlaying = false;
        blockManager.StopBlockSpawning();
        bulletManager.StopShooting();
    }

    public void AddScore()
    {
        if (IsPlaying) uiManager.UpdateScoreDisplay(++CurrentScore);
    }

    public void GameOver()
    {
        if (!IsPlaying) return;
        Stop();
        Sound.Play(Sounds.Lose);
        ShakeScreen();
        playerController.Shake(0.3f, 0.8f);
        After(Farewell, () => uiManager.ShowGameOverPanel(CurrentScore, back: ShowStart));
    }
}
