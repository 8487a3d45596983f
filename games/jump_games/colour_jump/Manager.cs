namespace Whale.Jumps.ColourJump;

/// <summary>Measures how high the jellyfish has swum, and speeds up the other animals over time.</summary>
public sealed class Manager : Game
{
    const string HighScoreKey = "HighScore";

    /// <summary>The jellyfish reaches a milestone each time it has climbed this many units.</summary>
    const float MilestoneHeight = 10;

    /// <summary>Seconds in which the difficulty rises from its initial value to its maximum.</summary>
    public float difficultyRampUpTime = 120;

    // At a difficulty of 0.5 or less, all animals have their initial speed. At 1.5 or more, they have their maximum speed.
    public float initialDifficultyMultiplier = 0.5f;
    public float maxDifficultyMultiplier = 1.5f;

    /// <summary>The jellyfish.</summary>
    public Player playerMovement;

    public Spawner spawner;
    public CameraFollower mainCamera;
    public Node gameOverUI;
    public Label scoreText, finalText, highScoreText;

    /// <summary>Shows the greatest height of all rounds on the first page. <see cref="highScoreText"/> does so on the result page.</summary>
    public Label startHighScoreText;

    /// <summary>Seconds since the start of the round.</summary>
    float gameTime;

    /// <summary>Greatest height that the jellyfish has reached in this round.</summary>
    public float score { get; private set; }

    /// <summary>Position of each animal's speed between its initial speed (0) and its maximum speed (1).</summary>
    public float SpeedFraction
    {
        get
        {
            var rampProgress = MathF.Min(gameTime / difficultyRampUpTime, 1);
            var difficulty = float.Lerp(initialDifficultyMultiplier, maxDifficultyMultiplier, rampProgress);
            return Math.Clamp(difficulty - 0.5f, 0, 1);
        }
    }

    string HighScoreLine => $"最高分: {Settings.GetFloat(HighScoreKey):0}";

    protected override void OnCreate() => playerMovement.Died = GameOver;

    protected override void ResetRound()
    {
        score = 0;
        gameTime = 0;
        scoreText.Text = "0";
        startHighScoreText.Text = HighScoreLine;
        playerMovement.ResetPlayer();
        mainCamera.JumpToTarget();
        spawner.InitializeObstacles();
    }

    protected override void Begin() => playerMovement.Begin();

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;
        gameTime += Time.Delta;

        var height = playerMovement.Node.Position2D.Y;
        if (height <= score) return;
        var milestonesBefore = (int)(score / MilestoneHeight);
        var milestones = (int)(height / MilestoneHeight);
        score = height;
        scoreText.Text = $"{score:0}";
        if (milestones > milestonesBefore) CelebrateMilestone();
    }

    void CelebrateMilestone()
    {
        playerMovement.ShowFloatingText($"{score:0}");
        scoreText.PunchScale();
        Sound.Play(Sounds.Right);
    }

    protected override void SaveResult() => SaveBest(HighScoreKey, score);

    void GameOver()
    {
        ShakeScreen();
        WinIfRecordElseLose(gameOverUI, closeUpOf: playerMovement);
        finalText.Text = $"{score:0}";
        highScoreText.Text = HighScoreLine;
    }
}
