namespace Whale.Dichoptic.TurningRows;

/// <summary>Counts the points, and makes new rows harder as the score grows.</summary>
public sealed class qpdGameManager : Game
{
    const int scoreToIncreaseWrongCount = 300;
    const int scoreToChangeImage = 500;

    const float ResultSeconds = 2;

    /// <summary>
    /// Size of the close-up on the result page, in points. It shows the wrongly rotated picture, its neighbours and the rope.
    /// </summary>
    static readonly Vector2 RopeViewSize = new(640, 230);

    public qpdIconSpawner spawner;
    public Node gameOverPanel;
    public Label scoreText, resultText;

    int currentDifficulty;
    int currentScore;

    public int wrongDirectionCount => Math.Min(1 + currentScore / scoreToIncreaseWrongCount, qpdIconSpawner.RowLength);

    public Art CurrentImage
    {
        get
        {
            var pictures = Props.Pictures[currentDifficulty];
            return pictures[Math.Min(currentScore / scoreToChangeImage, pictures.Length - 1)];
        }
    }

    /// <param name="difficulty">From 0 to 3.</param>
    public void Play(int difficulty)
    {
        currentDifficulty = difficulty;
        Play();
    }

    protected override void ResetRound()
    {
        spawner.StopSpawning();
        currentScore = 0;
        AddScore(0);
    }

    protected override void Begin() => spawner.StartSpawning();

    protected override void OnUpdate() => ShowGuideHand(spawner.Next, idleSeconds: currentDifficulty == 0 ? 0 : 10);

    public void AddScore(int points)
    {
        currentScore += points;
        scoreText.Text = $"{currentScore}";
        resultText.Text = $"得了 {currentScore} 分";
    }

    /// <summary>Ends the round, and starts the next one after a pause.</summary>
    /// <param name="wrong">A picture that the child should have rotated. The result page shows it.</param>
    public void GameOver(qpdIcon? wrong)
    {
        if (!IsPlaying) return;
        LoseUnlessRecord(gameOverPanel, victim: wrong, viewSize: RopeViewSize);
        After(ResultDelay + ResultSeconds, Play);
    }
}
