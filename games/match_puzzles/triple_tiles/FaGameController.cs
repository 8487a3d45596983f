namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>Sends the tiles that are tapped to the tray, until none is left or the tray is full. Won levels lead to the next one.</summary>
public sealed class FaGameController : Component
{
    const int PointsForMatch = 30;
    const float MatchDelay = 0.1f, NextLevelDelay = 1.5f, GameOverDelay = 0.8f;

    public FaLevelController levelController;
    public FaSlotManager slotManager;
    public Node startPanel, levelSelectPanel, gamePanel, gameOverPanel;
    public Button startButton, restartButton, retryButton, undoButton;
    public Levels levels;
    public Label levelText, scoreText;

    int currentLevel;
    int currentScore;
    bool isOver;

    protected override void OnStart()
    {
        startButton.OnClick(OpenLevelSelectPanel);
        restartButton.OnClick(RestartLevel);
        retryButton.OnClick(RestartLevel);
        undoButton.OnClick(Undo);
    }

    void OpenLevelSelectPanel()
    {
        StopRoutines();
        levelSelectPanel.Open(back: () => startPanel.Open());
    }

    void RestartLevel() => StartLevel(currentLevel);

    public void StartLevel(int level)
    {
        StopRoutines();
        (currentLevel, currentScore, isOver) = (level, 0, false);
        levelText.SetText($"关卡: {level}");
        AddScore(0);
        slotManager.ClearAllSlots();
        gamePanel.Open(back: OpenLevelSelectPanel);
        levelController.LoadLevel(level, PutBlockToSlot);
    }

    void PutBlockToSlot(FaBlock block)
    {
        if (isOver || !slotManager.TryAddBlock(block)) return;
        Sound.Play(Sounds.Place);
        levelController.Take(block);
        Run(CheckForMatches());
    }

    IEnumerator<Wait> CheckForMatches()
    {
        yield return Wait.Seconds(MatchDelay);
        while (slotManager.RemoveMatch())
        {
            Sound.Play(Sounds.Right);
            AddScore(PointsForMatch);
        }
        if (isOver) yield break;
        if (levelController.Blocks.Count == 0 && slotManager.Count == 0) yield return Wait.For(ShowLevelComplete());
        else if (slotManager.IsGameOver) yield return Wait.For(ShowGameOver());
    }

    void AddScore(int points) => scoreText.SetText($"分数: {currentScore += points}");

    void Undo()
    {
        if (isOver || slotManager.UndoLastMove() is not { } block) return;
        Sound.Play(Sounds.Whoosh);
        levelController.PutBack(block);
    }

    IEnumerator<Wait> ShowLevelComplete()
    {
        isOver = true;
        levels.Win(currentLevel, 3);
        Sound.Play(Sounds.Win);
        Celebrate();
        yield return Wait.Seconds(NextLevelDelay);
        StartLevel(currentLevel % FaLevelLoader.MaxLevel + 1);
    }

    /// <summary>The full tray is seen before the panel covers it.</summary>
    IEnumerator<Wait> ShowGameOver()
    {
        isOver = true;
        Sound.Play(Sounds.Lose);
        slotManager.places.Shake(14);
        yield return Wait.Seconds(GameOverDelay);
        gameOverPanel.Open(back: OpenLevelSelectPanel);
    }
}
