namespace Whale.Vision.SupplyDrop;

/// <summary>Counts what lands on a runway and what misses, until no box is left.</summary>
public sealed class jhfkGameManager : Game
{
    /// <summary>From the threshold on, runways lose half of their size over so many points.</summary>
    const float PointsToHalf = 20;

    const int initialScore = 3;

    /// <summary>From so many points on, the runways get shorter.</summary>
    const int difficultyThreshold = 10;

    const float minRunwayScale = 0.5f;

    /// <summary>The share of their speed at which ships pass the outline with a hand until a box has landed: who taps after it is still in time.</summary>
    const float GuidedPace = 0.2f;

    /// <summary>By how many seconds the hand taps too early, so that a box still lands where a child taps after it.</summary>
    public const float Early = 0.3f;

    public jhfkPlaneController planeController;
    public jhfkRunwaySpawner runwaySpawner;
    public Label scoreText, resultText;
    public Node guide, failPanel;

    /// <summary>Below the place where a ship is when a box that falls now will meet it.</summary>
    public Node tapPlace;

    /// <summary>
    /// Where a ship is whose middle the box will meet. The outline beside it is as large as the new ships, and as much nearer as they
    /// are smaller, since they forgive less.
    /// </summary>
    public Node shipPlace;

    public Outline outline;

    /// <summary>The boxes that are left.</summary>
    public int CurrentScore { get; private set; }

    /// <summary>The boxes that have landed.</summary>
    public int Delivered { get; private set; }

    public void OnHitRunway()
    {
        if (!IsPlaying) return;
        Delivered++;
        guide.Hide();
        Count(1);
        if (CurrentScore < difficultyThreshold) return;
        var lost = (CurrentScore - difficultyThreshold) / PointsToHalf * 0.5f;
        shipPlace.Zoom = MathF.Max(minRunwayScale, 1 - lost);
        runwaySpawner.SetRunwayScale(shipPlace.Zoom);
    }

    public void OnMissRunway()
    {
        if (!IsPlaying) return;
        Count(-1);
        if (CurrentScore < 1) GameOver();
    }

    /// <summary>Where the hand shows when to tap, ships are slow until a box has landed.</summary>
    protected override void OnUpdate()
    {
        var isGuided = Guide(outline.IsFull ? tapPlace : null, isTime: true);
        var isFalling = World.FindAll<jhfkSupplyBox>().Exists(box => box.IsFalling);
        var pace = isGuided && !isFalling && Delivered == 0 ? GuidedPace : 1;
        foreach (var ship in World.FindAll<jhfkRunway>()) ship.Pace = pace;
    }

    /// <summary>An empty sky.</summary>
    protected override void ResetRound()
    {
        foreach (var box in World.FindAll<jhfkSupplyBox>()) box.Node.Destroy();
        foreach (var runway in World.FindAll<jhfkRunway>()) runway.Node.Destroy();
        runwaySpawner.StopSpawning();
        shipPlace.Zoom = 1;
        guide.Show();
        planeController.Node.Hide();
        (CurrentScore, Delivered) = (initialScore, 0);
    }

    protected override void Begin()
    {
        planeController.Node.Show();
        scoreText.SetText($"{CurrentScore}");
        planeController.StartPlaneAnimation();
        runwaySpawner.StartSpawning();
    }

    void Count(int points)
    {
        CurrentScore += points;
        scoreText.SetText($"{CurrentScore}");
        scoreText.Pop();
    }

    void GameOver()
    {
        runwaySpawner.StopSpawning();
        planeController.StopPlaneAnimation();
        resultText.SetText($"送到了 {Delivered} 个包裹！");
        LoseUnlessRecord(failPanel);
    }
}
