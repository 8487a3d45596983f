namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>Starts the battles, counts the score, and leads from each won one to the next.</summary>
public sealed class GyGameManager : Component
{
    const float NextLevelDelay = 1.5f, DefeatDelay = 1.2f;

    public GyPlayer player;
    public GyEnemySpawner enemySpawner;
    public GyMatchingSystem matchingSystem;
    public Levels levels;
    public Node startGamePanel, levelSelectPanel, gamePanel, defeatPanelObject;
    public Button startGameButton, restartButton;
    public Label scoreText, levelText, resultText, levelNameText;

    int currentLevel;

    public int currentScore { get; private set; }

    protected override void OnStart()
    {
        startGameButton.OnClick(ShowLevelSelect);
        restartButton.OnClick(() => StartLevel(currentLevel));
        player.Died.Add(() => Run(OnGameOver()));
        enemySpawner.EnemyDied.Add(enemy => AddScore(enemy.Kind.ScoreReward));
        enemySpawner.LevelCompleted.Add(() => Run(OnGameVictory()));
    }

    /// <summary>The battle ends with the page: nobody strikes the hero behind the list.</summary>
    void ShowLevelSelect()
    {
        StopRoutines();
        enemySpawner.StopSpawning();
        enemySpawner.ClearAllEnemies();
        levelSelectPanel.Open(back: () => startGamePanel.Open());
    }

    public void StartLevel(int level)
    {
        StopRoutines();
        var data = GyLevelManager.levels[level - 1];
        (currentLevel, currentScore) = (level, 0);
        AddScore(0);
        levelText.SetText(data.isEndless ? "无尽模式" : $"第{level}关");
        gamePanel.Open(back: ShowLevelSelect);
        player.InitializePlayer();
        matchingSystem.InitializeGrid();
        enemySpawner.StartLevel(data);
        levelNameText.SetText(data.levelName);
        levelNameText.Node.Zoom = 0;
        levelNameText.ScaleTo(1, 0.3f).Ease(Ease.OutBack).Then(levelNameText.ScaleTo(0, 0.3f).Delay(1));
    }

    void AddScore(int points) => scoreText.SetText($"{currentScore += points}");

    IEnumerator<Wait> OnGameVictory()
    {
        if (player.isDead) yield break;
        levels.Win(currentLevel, 3);
        Sound.Play(Sounds.Win);
        Celebrate();
        yield return Wait.Seconds(NextLevelDelay);
        StartLevel(currentLevel + 1);
    }

    IEnumerator<Wait> OnGameOver()
    {
        matchingSystem.IsOpen = false;
        enemySpawner.StopSpawning();
        Sound.Play(Sounds.Lose);
        yield return Wait.Seconds(DefeatDelay);
        resultText.SetText($"{currentScore}");
        defeatPanelObject.Open(back: ShowLevelSelect);
    }
}
