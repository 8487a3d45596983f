namespace Whale.Shooters.EscapeShooter;

/// <summary>
/// The child shoots stars through the gaps in a ring. Each star that gets through makes the launcher rotate faster, and every fifth one
/// brings a harder ring. If a star hits the ring, a new round begins.
/// </summary>
public sealed class TcGameManager : Game
{
    /// <summary>Number of points after which a harder ring appears.</summary>
    const int PointsPerRing = 5;

    /// <summary>Speed of the launcher at the start of a round, in degrees per second.</summary>
    public float baseRotationSpeed = 30;

    /// <summary>Seconds between a miss and the next round.</summary>
    public float failureRestartDelay = 1.5f;

    /// <summary>
    /// Whether the rings rotate clockwise, in spite of the name. Otherwise they rotate in the same direction as the launcher and almost as
    /// fast, so that the child has to wait long for a gap.
    /// </summary>
    public bool rotateCounterClockwise = true;

    /// <summary>One ring for each level of difficulty. <see cref="Rings.Ring"/> creates others.</summary>
    public Template[] obstaclePrefabs = Rings.All;

    // Texts of the labels, with {0} for the number.
    public string scoreFormat = "分数: {0}";
    public string difficultyFormat = "难度: {0}";

    public TcLauncher launcher;
    public Label scoreText, difficultyText;

    /// <summary>The ring around the launcher. Null before a round begins.</summary>
    TcObstacle? currentObstacle;

    public int currentScore { get; private set; }

    /// <summary>Level of difficulty, starting at 1.</summary>
    public int currentDifficulty { get; private set; }

    /// <summary>Prepares the next round, and removes the stars and the ring of the previous one.</summary>
    protected override void ResetRound()
    {
        foreach (var node in Node.Children) node.Destroy();
        currentObstacle = null;
        currentScore = 0;
        ShowScore();
        launcher.isRotating = false;
        launcher.rotationSpeed = baseRotationSpeed;
    }

    void ShowScore() => scoreText.Text = string.Format(scoreFormat, currentScore);

    protected override void Begin()
    {
        launcher.isRotating = true;
        SetDifficulty(1);
    }

    /// <summary>Replaces the ring with the one of this level of difficulty.</summary>
    void SetDifficulty(int difficulty)
    {
        currentDifficulty = difficulty;
        difficultyText.Text = string.Format(difficultyFormat, difficulty);
        var previousRing = currentObstacle;
        currentObstacle = obstaclePrefabs[difficulty - 1].Instantiate(Node).Get<TcObstacle>()!;
        if (!previousRing) return;

        // The gaps stay where they are, because a child who is about to shoot can't react to the new ring in time.
        currentObstacle.Node.LocalAngle = previousRing.Node.LocalAngle;
        previousRing.Leave();
    }

    protected override void OnUpdate()
    {
        if (IsPlaying && World.Pointer.WasTapOrSpacePressed) launcher.FireBullet(Node, currentObstacle!);
    }

    public void AddScore()
    {
        currentScore++;
        ShowScore();
        scoreText.PunchScale();
        // The sounds rise with each point, and start again with each new ring.
        var pointsWithRing = (currentScore - 1) % PointsPerRing + 1;
        Sound.Play(Sounds.Combo(pointsWithRing));
        launcher.rotationSpeed = baseRotationSpeed + currentScore;

        var difficulty = Math.Min(currentScore / PointsPerRing + 1, obstaclePrefabs.Length);
        if (difficulty == currentDifficulty) return;
        SetDifficulty(difficulty);
        Sound.Play(Sounds.LevelUp);
    }

    public void GameOver()
    {
        if (!IsPlaying) return;
        End(next: Play, after: failureRestartDelay);
        launcher.isRotating = false;
        currentObstacle!.IsEnabled = false;
    }
}
