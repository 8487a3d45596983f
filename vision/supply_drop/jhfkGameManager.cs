namespace Whale.Vision.SupplyDrop;

/// <summary>Adds a box for each one that lands on a runway and takes one away for each miss, until none is left.</summary>
public sealed class jhfkGameManager : Game
{
    /// <summary>Points above <see cref="difficultyThreshold"/> at which runways have shrunk to half their size.</summary>
    const float PointsToHalf = 20;

    const int initialScore = 3;

    /// <summary>Runways shrink from this many points on.</summary>
    const int difficultyThreshold = 10;

    const float minRunwayScale = 0.5f;

    /// <summary>
    /// Fraction of their speed at which ships pass the outline while a hand shows when to tap and no box has landed yet. A child who taps
    /// right after the hand is then still in time.
    /// </summary>
    const float GuidedPace = 0.2f;

    /// <summary>Seconds by which the hand taps too early, so that a box still lands if the child taps right after it.</summary>
    public const float Early = 0.3f;

    public jhfkPlaneController planeController;
    public jhfkRunwaySpawner runwaySpawner;
    public Label scoreText, resultText;
    public Node guide, failPanel;

    /// <summary>The point below the outline at which the hand taps.</summary>
    public Node tapPlace;

    /// <summary>
    /// Position where a ship has to be when a box is dropped, so that the box hits its middle. The node is scaled like new ships. If they
    /// are small, the outline beside it is smaller and nearer, because small ships forgive less.
    /// </summary>
    public Node shipPlace;

    public Outline outline;

    /// <summary>Number of boxes left.</summary>
    public int CurrentScore { get; private set; }

    /// <summary>Number of boxes that have landed.</summary>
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

    /// <summary>Shows with a hand when to tap, and slows the ships down until a box has landed.</summary>
    protected override void OnUpdate()
    {
        var isGuided = Guide(outline.IsFull ? tapPlace : null, isTime: true);
        var isFalling = World.FindAll<jhfkSupplyBox>().Exists(box => box.IsFalling);
        var pace = isGuided && !isFalling && Delivered == 0 ? GuidedPace : 1;
        foreach (var ship in World.FindAll<jhfkRunway>()) ship.Pace = pace;
    }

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
