namespace Whale.Shooters.Archer;

/// <summary>Leads from level to level, until an arrow meets the archer. Balloons and arrows are below its node.</summary>
public sealed class BwGameManager : Component
{
    const int WinBonus = 100;

    /// <summary>Seconds from a won level to the next one, and from the last hit to the panel that covers it.</summary>
    const float WinPause = 1.5f, Farewell = 1.3f;

    public readonly BwUIManager uiManager = new();
    public required BwPlayer player;

    int currentLevel, totalScore;

    public GameState currentState { get; private set; }

    protected override void OnStart()
    {
        uiManager.startButton.OnClick(StartGame);
        uiManager.restartButton.OnClick(StartGame);
    }

    void StartGame()
    {
        ClearScene();
        player.ResetPlayer();
        (currentLevel, totalScore) = (0, 0);
        NextLevel();
    }

    void NextLevel()
    {
        currentState = GameState.Playing;
        uiManager.ShowGamePanel(++currentLevel, totalScore);
        Node.Get<BwLevelManager>()!.StartLevel(currentLevel);
    }

    void ClearScene()
    {
        foreach (var thing in Node.Children) thing.Destroy();
    }

    public void AddScore(int points) => uiManager.UpdateScore(totalScore += points);

    /// <summary>Arrows that still fly go too: the archer stands still now and couldn't dodge them.</summary>
    public void LevelWin()
    {
        if (currentState != GameState.Playing) return;
        currentState = GameState.Win;
        foreach (var arrow in Node.GetAll<BwArrow>()) arrow.Vanish();
        AddScore(WinBonus * currentLevel);
        uiManager.ShowWin(currentLevel, WinBonus * currentLevel);
        Sound.Play(Sounds.Win);
        Celebrate();
        After(WinPause, NextLevel);
    }

    public void GameLose()
    {
        if (currentState != GameState.Playing) return;
        currentState = GameState.Lose;
        Node.Get<BwLevelManager>()!.StopLevel();
        Sound.Play(Sounds.Lose);
        After(Farewell, () => uiManager.ShowLosePanel(currentLevel, totalScore));
    }
}
