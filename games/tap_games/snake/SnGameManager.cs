namespace Whale.TapGames.Snake;

/// <summary>Counts what the snake eats. After every thirty fruits the next level begins, with more stones and a faster snake.</summary>
public sealed class SnGameManager : Game
{
    const int MAX_LEVEL = 5;
    const int FoodsPerLevel = 30;
    const float LevelUpSeconds = 2;

    /// <summary>Seconds per step in the first level.</summary>
    const float SlowestStep = 0.25f;

    public SnSnake snakeController;
    public SnObstacleManager obstacleManager;
    public SnFood foodController;
    public Node gameOverPanel;
    public Label scoreText, levelDisplayText, finalText;

    /// <summary>Label that is shown for a moment when a level begins.</summary>
    public Label levelText;

    int currentScore, currentLevel;

    protected override void OnCreate() => snakeController.Moved.Add(CheckCollisions);

    protected override void ResetRound()
    {
        ShowScore(0);
        levelText.Node.Hide();
        snakeController.IsEnabled = false;
    }

    protected override void Begin() => StartLevel(1);

    void StartLevel(int level)
    {
        currentLevel = level;
        levelDisplayText.Text = $"Level: {level}";
        snakeController.ResetSnake(SlowestStep * MathF.Pow(0.9f, level - 1));
        obstacleManager.GenerateObstacles(level);
        foodController.SpawnFood();
    }

    void ShowScore(int score) => scoreText.Text = $" {currentScore = score}";

    void CheckCollisions()
    {
        var head = snakeController.Cells[0];
        if (obstacleManager.HasObstacleAt(head) || snakeController.CheckSelfCollision()) GameOver();
        else if (foodController.IsReached(head)) Eat();
    }

    void Eat()
    {
        Sound.Play(Sounds.Eat);
        snakeController.ProcessFoodEffect(foodController.currentType);
        ShowScore(currentScore + 1);
        scoreText.PunchScale();
        if (currentScore % FoodsPerLevel == 0) LevelUp();
        else foodController.SpawnFood();
    }

    void LevelUp()
    {
        StartLevel(Math.Min(currentLevel + 1, MAX_LEVEL));
        levelText.Text = $"Level {currentLevel}";
        levelText.ShowBriefly(LevelUpSeconds);
        Sound.Play(Sounds.LevelUp);
        Celebrate();
    }

    void GameOver()
    {
        snakeController.Faint();
        finalText.Text = $"吃了 {currentScore} 个果子！";
        LoseUnlessRecord(gameOverPanel, victim: snakeController.Head);
    }
}
