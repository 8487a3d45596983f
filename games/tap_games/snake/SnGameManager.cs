namespace Whale.TapGames.Snake;

/// <summary>Counts the fruits that the snake eats. Each new level has more stones and a faster snake.</summary>
public sealed class SnGameManager : Game
{
    const int MAX_LEVEL = 5;

    /// <summary>Seconds for which the number of a new level is shown.</summary>
    const float LevelTextSeconds = 2;

    /// <summary>In each level, a step takes this fraction of its time in the level before.</summary>
    const float StepFraction = 0.9f;

    /// <summary>
    /// Number of fruits that the snake has to eat in each level. A smaller number makes the game easier, because the snake starts each
    /// level short again.
    /// </summary>
    public int scoreToNextLevel = 30;

    // In these texts, {0} is the number. The space separates the score from the apple beside it.
    public string scoreFormat = " {0}";
    public string levelFormat = "Level: {0}";
    public string levelUpFormat = "Level {0}";

    public SnSnake snakeController;
    public SnObstacleManager obstacleManager;
    public SnFood foodController;
    public Node gameOverPanel;
    public Label scoreText, finalText;

    /// <summary>Shows the level all the time.</summary>
    public Label levelDisplayText;

    /// <summary>Shows the level only for a moment, when the child has reached it.</summary>
    public Label levelText;

    int currentScore, currentLevel;

    protected override void OnCreate() => snakeController.Moved.Add(CheckCollisions);

    protected override void ResetRound()
    {
        SetScore(0);
        levelText.Node.Hide();
        snakeController.IsEnabled = false; // until ResetSnake enables the snake again
    }

    protected override void Begin() => StartLevel(1);

    void StartLevel(int level)
    {
        currentLevel = level;
        levelDisplayText.Text = string.Format(levelFormat, level);
        var stepSeconds = snakeController.moveInterval * MathF.Pow(StepFraction, level - 1);
        // The child has to see the new stones before the snake moves. The first level needs no pause, because nobody holds a key yet.
        var pause = level > 1 ? SlowestReaction : 0;
        snakeController.ResetSnake(stepSeconds, pause);
        obstacleManager.GenerateObstacles(level);
        foodController.SpawnFood();
    }

    void SetScore(int score)
    {
        currentScore = score;
        scoreText.Text = string.Format(scoreFormat, score);
    }

    /// <summary>Ends the round if the snake has hit something. Otherwise, the snake eats a fruit that it has reached.</summary>
    void CheckCollisions()
    {
        var head = snakeController.Cells[0];
        var hasCollided = obstacleManager.HasObstacleAt(head) || snakeController.CheckSelfCollision();
        if (hasCollided) GameOver();
        else if (foodController.IsReached(head)) Eat();
    }

    void Eat()
    {
        Sound.Play(Sounds.Eat);
        // Most apples make the snake longer. Some make it faster for a while, or shorter.
        snakeController.ProcessFoodEffect(foodController.currentType);
        SetScore(currentScore + 1);
        scoreText.PunchScale();
        if (currentScore % scoreToNextLevel == 0) LevelUp();
        else foodController.SpawnFood();
    }

    void LevelUp()
    {
        StartLevel(Math.Min(currentLevel + 1, MAX_LEVEL));
        levelText.Text = string.Format(levelUpFormat, currentLevel);
        levelText.ShowBriefly(LevelTextSeconds);
        Sound.Play(Sounds.LevelUp);
        Celebrate();
    }

    void GameOver()
    {
        snakeController.Faint();
        finalText.Text = $"吃了 {currentScore} 个果子！";
        Lose(gameOverPanel, closeUpOf: snakeController.Head);
    }
}
