namespace Whale.Jumps.ColourJump;

/// <summary>A run: how high the jellyfish has come, and how quick the others are by now.</summary>
public sealed class Manager : Component
{
    const string HighScore = "HighScore";

    /// <summary>Seconds until all are at their quickest.</summary>
    const float difficultyRampUpTime = 60;

    /// <summary>So much higher there is praise again.</summary>
    const float Milestone = 10;

    /// <summary>Seconds in which the end is seen before the panel covers it.</summary>
    const float Farewell = 1.3f;

    public Player playerMovement;
    public Spawner spawner;
    public Follower mainCamera;
    public Node startGameUI, gamePlayUI, gameOverUI;
    public Button startButton, restartButton;
    public Label scoreText, finalText, highScoreText;

    float gameTime;

    /// <summary>The greatest height.</summary>
    public float score { get; private set; }

    /// <summary>From 0 at the beginning to 1.</summary>
    public float Difficulty => MathF.Min(gameTime / difficultyRampUpTime, 1);

    protected override void OnStart()
    {
        startButton.OnClick(StartGame);
        restartButton.OnClick(StartGame);
        playerMovement.Died = GameOver;
        ResetGameState();
        ReturnToStart();
    }

    void StartGame()
    {
        ResetGameState();
        playerMovement.Begin();
        gamePlayUI.Open(back: ReturnToStart);
        IsEnabled = true;
    }

    void ResetGameState()
    {
        (score, gameTime) = (0, 0);
        scoreText.Text = "0";
        playerMovement.ResetPlayer();
        mainCamera.JumpThere();
        spawner.InitializeObstacles();
    }

    protected override void OnUpdate()
    {
        gameTime += Time.Delta;
        var height = playerMovement.Node.Position2D.Y;
        if (height <= score) return;
        var isMilestone = (int)(height / Milestone) > (int)(score / Milestone);
        score = height;
        scoreText.Text = $"{score:0}";
        if (!isMilestone) return;
        playerMovement.Say($"{score:0}");
        scoreText.Pop();
        Sound.Play(Sounds.Right);
    }

    void GameOver()
    {
        IsEnabled = false;
        Sound.Play(Sounds.Lose);
        ShakeScreen();
        After(Farewell, ShowResult);
    }

    void ShowResult()
    {
        if (score > Settings.GetFloat(HighScore))
        {
            Settings.Set(HighScore, score);
            Settings.Save();
            Celebrate();
        }
        finalText.Text = $"{score:0}";
        highScoreText.Text = $"最高分: {Settings.GetFloat(HighScore):0}";
        gameOverUI.Open(back: ReturnToStart);
    }

    void ReturnToStart()
    {
        CancelAll();
        IsEnabled = false;
        ResetGameState();
        startGameUI.Open();
    }
}
