namespace Whale.Jumps.ColourJump;

/// <summary>A run: how high the jellyfish has come, and how quick the others are by now.</summary>
public sealed class Manager : Game
{
    const string HighScore = "HighScore";

    /// <summary>Seconds until all are at their quickest.</summary>
    const float difficultyRampUpTime = 120;

    /// <summary>So much higher there is praise again.</summary>
    const float Milestone = 10;

    public Player playerMovement;
    public Spawner spawner;
    public Follower mainCamera;
    public Node gameOverUI;
    public Label scoreText, finalText, highScoreText;

    float gameTime;

    /// <summary>The greatest height.</summary>
    public float score { get; private set; }

    /// <summary>From 0 at the beginning to 1.</summary>
    public float Difficulty => MathF.Min(gameTime / difficultyRampUpTime, 1);

    protected override void OnCreate() => playerMovement.Died = GameOver;

    protected override void ResetRound()
    {
        (score, gameTime) = (0, 0);
        scoreText.Text = "0";
        playerMovement.ResetPlayer();
        mainCamera.JumpThere();
        spawner.InitializeObstacles();
    }

    protected override void Begin() => playerMovement.Begin();

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;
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
        ShakeScreen();
        SaveBest(HighScore, score);
        LoseUnlessRecord(gameOverUI, victim: playerMovement);
        (finalText.Text, highScoreText.Text) = ($"{score:0}", $"最高分: {Settings.GetFloat(HighScore):0}");
    }
}
