namespace Whale.Dichoptic.TurningRows;

/// <summary>Counts the points. The more there are, the more things of a new row are turned wrong, and the finer they look.</summary>
public sealed class qpdGameManager : Component
{
    const int scoreToIncreaseWrongCount = 300;
    const int scoreToChangeImage = 500;

    public qpdUIManager screens;
    public qpdIconSpawner spawner;

    int currentDifficulty;
    int currentScore;

    /// <summary>Seconds from one row to the next: eight in the first level, and five in the last.</summary>
    public float spawnInterval => 8 - currentDifficulty;

    public int wrongDirectionCount => Math.Min(1 + currentScore / scoreToIncreaseWrongCount, qpdIconSpawner.RowLength);

    public Art CurrentImage
    {
        get
        {
            var pictures = Props.Pictures[currentDifficulty];
            return pictures[Math.Min(currentScore / scoreToChangeImage, pictures.Length - 1)];
        }
    }

    protected override void OnStart()
    {
        for (var level = 0; level < screens.levelButtons.Length; level++)
        {
            var difficulty = level;
            screens.levelButtons[level].OnClick(() => StartGame(difficulty));
        }
    }

    void StartGame(int difficulty)
    {
        (currentDifficulty, currentScore) = (difficulty, 0);
        screens.UpdateScore(0);
        screens.gamePanel.Open(back: Leave);
        spawner.StartSpawning();
    }

    public void AddScore(int points) => screens.UpdateScore(currentScore += points);

    public void GameOver()
    {
        Sound.Play(Sounds.Lose);
        After(0.6f, () => screens.gameOverPanel.Open(back: Leave));
        After(2.6f, () => StartGame(currentDifficulty));
    }

    /// <summary>Ends the game and lets the child choose another level.</summary>
    public void Leave()
    {
        CancelAll();
        spawner.StopSpawning();
        screens.ShowLevelPanel();
    }
}
