namespace Whale.Vision.SupplyDrop;

/// <summary>Counts what lands on a runway and what misses, until nothing is left.</summary>
public sealed class jhfkGameManager : Single<jhfkGameManager>
{
    /// <summary>How many runways the guide line helps with.</summary>
    const int GuidedRunways = 2;

    /// <summary>From the threshold on, runways lose half of their size over so many points.</summary>
    const float PointsToHalf = 20;

    public int initialScore = 3;

    /// <summary>From so many points on, the runways get shorter.</summary>
    public int difficultyThreshold = 10;

    public float minRunwayScale = 0.5f;

    public required jhfkUIManager uiManager;
    public required jhfkPlaneController planeController;
    public required jhfkRunwaySpawner runwaySpawner;
    public required Drawable trajectoryLine;
    public SoundClip? correctSound, wrongSound;

    int runwayCount;

    public bool IsGameRunning { get; private set; }
    public int CurrentScore { get; private set; }

    protected override void OnStart()
    {
        uiManager.startButton.OnClick(RestartGame);
        uiManager.restartButton.OnClick(RestartGame);
        trajectoryLine.Node.Hide();
        planeController.Node.Hide();
        uiManager.ShowInstructionPanel();
    }

    /// <summary>Begins with an empty sky.</summary>
    public void RestartGame()
    {
        foreach (var box in World.FindAll<jhfkSupplyBox>()) box.Node.Destroy();
        foreach (var runway in World.FindAll<jhfkRunway>()) runway.Node.Destroy();
        (IsGameRunning, CurrentScore, runwayCount) = (true, initialScore, 0);
        planeController.Node.Show();
        trajectoryLine.Node.Show();
        uiManager.ShowGamePanel();
        uiManager.UpdateScore(CurrentScore);
        planeController.StartPlaneAnimation();
        runwaySpawner.StartSpawning();
    }

    public void OnHitRunway()
    {
        if (!IsGameRunning) return;
        Count(1, correctSound);
        if (CurrentScore < difficultyThreshold) return;
        var lost = (CurrentScore - difficultyThreshold) / PointsToHalf * 0.5f;
        runwaySpawner.SetRunwayScale(MathF.Max(minRunwayScale, 1 - lost));
    }

    public void OnMissRunway()
    {
        if (!IsGameRunning) return;
        Count(-1, wrongSound);
        if (CurrentScore < 1) GameOver();
    }

    public void OnRunwaySpawned()
    {
        if (++runwayCount > GuidedRunways) trajectoryLine.Node.Hide();
    }

    void Count(int points, SoundClip? sound)
    {
        CurrentScore += points;
        uiManager.UpdateScore(CurrentScore);
        Sound.Play(sound);
    }

    void GameOver()
    {
        IsGameRunning = false;
        runwaySpawner.StopSpawning();
        planeController.StopPlaneAnimation();
        trajectoryLine.Node.Hide();
        uiManager.ShowFailPanel();
    }
}
