namespace Whale.Vision.SupplyDrop;

/// <summary>Counts what lands on a runway and what misses, until no box is left.</summary>
public sealed class jhfkGameManager : Game
{
    /// <summary>How many runways the guide line helps with.</summary>
    const int GuidedRunways = 2;

    /// <summary>From the threshold on, runways lose half of their size over so many points.</summary>
    const float PointsToHalf = 20;

    const int initialScore = 3;

    /// <summary>From so many points on, the runways get shorter.</summary>
    const int difficultyThreshold = 10;

    const float minRunwayScale = 0.5f;

    public jhfkPlaneController planeController;
    public jhfkRunwaySpawner runwaySpawner;
    public Drawable trajectoryLine;
    public Label scoreText, resultText;
    public Node failPanel;

    /// <summary>Seconds until the plane has to land.</summary>
    const float gameTime = 180;

    public Clock clock;

    int runwayCount;

    /// <summary>The boxes that are left.</summary>
    public int CurrentScore { get; private set; }

    /// <summary>The boxes that have landed, and those among them that came down in the middle of a runway.</summary>
    public int Delivered { get; private set; }

    public int InMiddle { get; private set; }

    public void OnHitRunway(bool isInMiddle)
    {
        if (!IsPlaying) return;
        Delivered++;
        if (isInMiddle) InMiddle++;
        Count(1, isInMiddle ? Sounds.Coin : Sounds.Right);
        runwaySpawner.Quicken();
        if (CurrentScore < difficultyThreshold) return;
        var lost = (CurrentScore - difficultyThreshold) / PointsToHalf * 0.5f;
        runwaySpawner.SetRunwayScale(MathF.Max(minRunwayScale, 1 - lost));
    }

    public void OnMissRunway()
    {
        if (!IsPlaying) return;
        Count(-1, Sounds.Wrong);
        if (CurrentScore < 1) GameOver(isDone: false);
    }

    public void OnRunwaySpawned()
    {
        if (++runwayCount > GuidedRunways) trajectoryLine.Node.Hide();
    }

    /// <summary>An empty sky.</summary>
    protected override void Prepare()
    {
        foreach (var box in World.FindAll<jhfkSupplyBox>()) box.Node.Destroy();
        foreach (var runway in World.FindAll<jhfkRunway>()) runway.Node.Destroy();
        runwaySpawner.StopSpawning();
        trajectoryLine.Node.Hide();
        planeController.Node.Hide();
        (CurrentScore, Delivered, InMiddle, runwayCount) = (initialScore, 0, 0, 0);
    }

    protected override void Begin()
    {
        planeController.Node.Show();
        trajectoryLine.Node.Show();
        scoreText.SetText($"{CurrentScore}");
        planeController.StartPlaneAnimation();
        runwaySpawner.StartSpawning();
        clock.Begin(gameTime, () => GameOver(isDone: true));
    }

    void Count(int points, SoundClip sound)
    {
        CurrentScore += points;
        scoreText.SetText($"{CurrentScore}");
        scoreText.Pop();
        Sound.Play(sound);
    }

    void GameOver(bool isDone)
    {
        runwaySpawner.StopSpawning();
        planeController.StopPlaneAnimation();
        trajectoryLine.Node.Hide();
        resultText.SetText($"送到了 {Delivered} 个包裹！\n正中 {InMiddle} 个");
        if (isDone) Win(failPanel);
        else Lose(failPanel);
    }
}
