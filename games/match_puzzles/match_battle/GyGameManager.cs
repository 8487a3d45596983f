namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>Starts the battles, counts the score and shows the result.</summary>
public sealed class GyGameManager : Game
{
    /// <summary>Seconds between a won battle and the next one.</summary>
    const float VictorySeconds = 1.5f;

    public GyLevelManager levelManager = new();
    public GyPlayer player;
    public GyEnemySpawner enemySpawner;
    public GyMatchingSystem matchingSystem;

    /// <summary>The page with the level buttons. It also stores which level is being played.</summary>
    public Levels levels;

    public Node victoryPanelObject, defeatPanelObject;
    public Label scoreText, levelText, victoryText, resultText, levelNameText;

    public int currentScore { get; private set; }

    protected override void OnCreate()
    {
        player.Died.Add(OnGameOver);
        enemySpawner.EnemyDied.Add(enemy => AddScore(enemy.Kind.ScoreReward));
        enemySpawner.LevelCompleted.Add(OnGameVictory);
    }

    protected override void ResetRound()
    {
        // Otherwise, an enemy could strike the hero while the list of levels is open.
        enemySpawner.Clear();
        player.InitializePlayer();
        currentScore = 0;
        ShowScore();
    }

    protected override void Begin()
    {
        var level = levelManager.GetLevel(levels.Current);
        levelText.Text = level.isEndless ? "无尽模式" : $"第{levels.Current}关";
        matchingSystem.InitializeGrid();
        enemySpawner.StartLevel(level, levelManager);

        // The level's name appears for a second.
        levelNameText.Text = level.levelName;
        levelNameText.Node.UniformScale = 0;
        var appearing = levelNameText.ScaleTo(1, 0.3f).Ease(Ease.OutBack);
        var disappearing = levelNameText.ScaleTo(0, 0.3f).Delay(1);
        appearing.ThenStart(disappearing);
    }

    void AddScore(int points)
    {
        currentScore += points;
        ShowScore();
    }

    void ShowScore() => scoreText.Text = $"{currentScore}";

    void OnGameVictory()
    {
        if (!IsPlaying) return;
        // The next level starts only after the delay, so SaveWin still saves the current one.
        Win(levels.PlayNext, after: VictorySeconds);
        levels.SaveWin();
        victoryText.Text = $"{currentScore}";
        // This page stays open until the next battle begins.
        victoryPanelObject.Open(back: LeaveRound);
    }

    void OnGameOver()
    {
        matchingSystem.CanLink = false;
        enemySpawner.StopSpawning();
        resultText.Text = $"{currentScore}";
        Lose(defeatPanelObject);
    }
}
