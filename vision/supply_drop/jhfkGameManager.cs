namespace Whale.Vision.SupplyDrop;

/// <summary>
/// The child starts with three boxes, gains one for each that lands on a ship, and loses one for each miss. The game ends when none is
/// left.
/// </summary>
public sealed class jhfkGameManager : Game
{
    /// <summary>New ships have half their normal size once the score is this many points above <see cref="difficultyThreshold"/>.</summary>
    const float PointsToHalf = 20;

    const int initialScore = 3;

    /// <summary>Above this score, new ships get smaller with each point.</summary>
    const int difficultyThreshold = 10;

    const float minRunwayScale = 0.5f;

    /// <summary>
    /// While the guide hand shows the first drop, ships move at this fraction of their speed. A child who taps just after the hand thus
    /// still hits the ship.
    /// </summary>
    const float GuidedPace = 0.2f;

    /// <summary>The guide hand taps this many seconds early, so that a child who taps just after the hand still hits the ship.</summary>
    public const float Early = 0.3f;

    public jhfkPlaneController planeController;
    public jhfkRunwaySpawner runwaySpawner;
    public Label scoreText, resultText;
    public Node guide, failPanel;

    /// <summary>Position at which the guide hand taps.</summary>
    public Node tapMarker;

    /// <summary>
    /// Node of the outline that shows where a ship has to be when the child drops a box. The outline has the scale of new ships.
    /// </summary>
    public Node shipMarker;

    public Outline outline;

    /// <summary>Number of boxes left, which is also the score.</summary>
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
        shipMarker.Zoom = MathF.Max(minRunwayScale, 1 - lost);
        runwaySpawner.SetRunwayScale(shipMarker.Zoom);
    }

    public void OnMissRunway()
    {
        if (!IsPlaying) return;
        Count(-1);
        if (CurrentScore < 1) GameOver();
    }

    /// <summary>Lets the guide hand show when to tap, and slows the ships down until a box has landed.</summary>
    protected override void OnUpdate()
    {
        var isGuided = Guide(outline.IsFull ? tapMarker : null, isTime: true);
        var isFalling = World.FindAll<jhfkSupplyBox>().Exists(box => box.IsFalling);
        var pace = isGuided && !isFalling && Delivered == 0 ? GuidedPace : 1;
        foreach (var ship in World.FindAll<jhfkRunway>()) ship.Pace = pace;
    }

    protected override void ResetRound()
    {
        foreach (var box in World.FindAll<jhfkSupplyBox>()) box.Node.Destroy();
        foreach (var runway in World.FindAll<jhfkRunway>()) runway.Node.Destroy();
        runwaySpawner.StopSpawning();
        shipMarker.Zoom = 1;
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
