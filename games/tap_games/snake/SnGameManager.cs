namespace Whale.TapGames.Snake;

/// <summary>Counts what the snake eats. Every thirty fruits the next level begins, with more stones and a quicker snake.</summary>
public sealed class SnGameManager : Component
{
    const int MAX_LEVEL = 5;
    const int FoodsPerLevel = 30;

    /// <summary>Seconds for a step in the first level.</summary>
    const float SlowestStep = 0.25f;

    /// <summary>Seconds in which the end is seen before the panel covers it.</summary>
    const float Farewell = 1.5f;

    public SnSnake snakeController;
    public SnObstacleManager obstacleManager;
    public SnFood foodController;
    public SnUIManager uiManager;

    int currentScore, currentLevel;

    protected override void OnStart()
    {
        uiManager.startButton.OnClick(StartNewGame);
        uiManager.restartButton.OnClick(StartNewGame);
        snakeController.Moved = CheckCollisions;
        StartLevel(1);
        snakeController.IsEnabled = false;
    }

    void StartNewGame()
    {
        currentScore = 0;
        uiManager.UpdateScore(0);
        uiManager.ShowGame(back: ShowStart);
        StartLevel(1);
    }

    void ShowStart()
    {
        CancelAll();
        snakeController.IsEnabled = false;
        uiManager.startPanel.Open();
    }

    void StartLevel(int level)
    {
        currentLevel = level;
        snakeController.ResetSnake(SlowestStep * MathF.Pow(0.9f, level - 1));
        obstacleManager.GenerateObstacles(level);
        foodController.SpawnFood();
        uiManager.UpdateLevelDisplay(level);
    }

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
        uiManager.UpdateScore(++currentScore);
        if (currentScore % FoodsPerLevel == 0) LevelUp();
        else foodController.SpawnFood();
    }

    void LevelUp()
    {
        StartLevel(Math.Min(currentLevel + 1, MAX_LEVEL));
        uiManager.ShowLevelUp(currentLevel);
    }

    void GameOver()
    {
        snakeController.Faint();
        After(Farewell, () => uiManager.ShowGameOver(currentScore, back: ShowStart));
    }
}
