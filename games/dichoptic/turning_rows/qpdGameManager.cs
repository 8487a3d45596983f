namespace Whale.Dichoptic.TurningRows;

/// <summary>Counts the points, and makes new rows harder as the score grows.</summary>
public sealed class qpdGameManager : Game
{
    const float ResultSeconds = 2;

    /// <summary>
    /// Size of the close-up on the result page, in points. It shows the wrongly rotated picture, its neighbours and the rope.
    /// </summary>
    static readonly Vector2 RopeViewSize = new(640, 230);

    /// <summary>Each time the score has grown by this many points, new rows have one more wrong picture.</summary>
    public int scoreToIncreaseWrongCount = 300;

    /// <summary>Each time the score has grown by this many points, new rows show the next picture of the level.</summary>
    public int scoreToChangeImage = 500;

    public qpdIconSpawner spawner;
    public Node gameOverPanel;
    public Label scoreText, resultText;

    /// <summary>The level that the child has chosen, as an index in <see cref="Props.Pictures"/>.</summary>
    int currentDifficulty;

    int currentScore;

    /// <summary>Number of wrongly rotated pictures in a new row.</summary>
    public int wrongDirectionCount => Math.Min(1 + currentScore / scoreToIncreaseWrongCount, qpdIconSpawner.RowLength);

    /// <summary>The picture in all slots of a new row.</summary>
    public Art CurrentImage
    {
        get
        {
            var pictures = Props.Pictures[currentDifficulty];
            var index = Math.Min(currentScore / scoreToChangeImage, pictures.Length - 1);
            return pictures[index];
        }
    }

    /// <param name="difficulty">The level that the child has chosen, from 0 to 3.</param>
    public void Play(int difficulty)
    {
        currentDifficulty = difficulty;
        Play();
    }

    protected override void ResetRound()
    {
        spawner.StopSpawning();
        currentScore = 0;
        ShowScore();
    }

    protected override void Begin() => spawner.StartSpawning();

    protected override void OnUpdate()
    {
        var wrongIcon = spawner.NextWrongIcon;
        var isEasiestLevel = currentDifficulty == 0;
        if (wrongIcon) ShowGuideHand(wrongIcon, idleSeconds: isEasiestLevel ? 0 : 10);
    }

    public void AddScore(int points)
    {
        currentScore += points;
        ShowScore();
    }

    void ShowScore()
    {
        scoreText.Text = $"{currentScore}";
        resultText.Text = $"得了 {currentScore} 分";
    }

    /// <summary>Ends the round, and starts the next one after a pause.</summary>
    /// <param name="wrongIcon">A picture that the child should have rotated. The result page shows it.</param>
    public void GameOver(qpdIcon? wrongIcon)
    {
        if (!IsPlaying) return;
        Lose(gameOverPanel, closeUpOf: wrongIcon, closeUpSize: RopeViewSize);
        After(ResultDelay + ResultSeconds, Play);
    }
}
