namespace Whale.Vision.SupplyDrop;

/// <summary>The child drops boxes onto ships, until no box is left.</summary>
public sealed class jhfkGameManager : Game
{
    /// <summary>At this many points above <see cref="difficultyThreshold"/>, new ships have only half their normal size.</summary>
    const float PointsToHalfSize = 20;

    /// <summary>
    /// Ships move at this fraction of their speed while the guide hand shows when to tap, so that the child has time to copy the tap.
    /// </summary>
    const float GuidedPace = 0.2f;

    /// <summary>Number of boxes at the start of a round.</summary>
    public int initialScore = 3;

    /// <summary>Above this score, new ships get smaller with each point.</summary>
    public int difficultyThreshold = 10;

    /// <summary>Scale of the smallest ships.</summary>
    public float minRunwayScale = 0.5f;

    public jhfkPlaneController planeController;

    /// <summary>Creates the ships.</summary>
    public jhfkRunwaySpawner runwaySpawner;

    public Label scoreText, resultText;
    public Node failPanel;

    /// <summary>Shows the path of a falling box until the first box has landed.</summary>
    public Node guide;

    /// <summary>Position at which the guide hand taps.</summary>
    public Node tapMarker;

    /// <summary>Parent node of the <see cref="outline"/>. Scaling this node also scales the outline.</summary>
    public Node shipMarker;

    /// <summary>Shows where a ship has to be when the child taps.</summary>
    public Outline outline;

    /// <summary>Number of boxes left, which is also the score.</summary>
    public int CurrentScore { get; private set; }

    /// <summary>Number of boxes that have landed.</summary>
    public int Delivered { get; private set; }

    protected override void ResetRound()
    {
        foreach (var box in World.FindAll<jhfkSupplyBox>()) box.Node.Destroy();
        foreach (var ship in World.FindAll<jhfkRunway>()) ship.Node.Destroy();
        runwaySpawner.StopSpawning();
        shipMarker.UniformScale = 1; // as large as the ships, whose size is reset when they start to appear
        guide.Show();
        planeController.Node.Hide();
        CurrentScore = initialScore;
        Delivered = 0;
    }

    protected override void Begin()
    {
        ExpectLateTaps(SlowestReaction); // These taps were meant for the start button. The first ship comes later.
        planeController.Node.Show();
        scoreText.Text = $"{CurrentScore}";
        planeController.StartPlaneAnimation();
        runwaySpawner.StartSpawning();

        // If a ship is at this distance from the aircraft, a box that is dropped now will hit it. Both move towards each other.
        var shipDistance = (planeController.throwVelocity.X + runwaySpawner.moveSpeed) * planeController.FallSeconds;
        shipMarker.LocalPosition2D = shipMarker.LocalPosition2D with { X = shipDistance };
    }

    /// <summary>Lets the guide hand show when to tap, and slows the ships down meanwhile.</summary>
    protected override void OnUpdate()
    {
        var isTimeToTap = outline.IsFilledByShip;
        // The hand is visible only at the right time, and then presses at once.
        if (isTimeToTap) ShowGuideHand(tapMarker, HandGesture.Hold);
        var isGuided = isTimeToTap && IsGuided;
        var isFalling = World.FindAll<jhfkSupplyBox>().Exists(box => box.IsFalling);
        // A falling box hits only a ship that continues at full speed.
        var isSlow = isGuided && !isFalling;
        runwaySpawner.Pace = isSlow ? GuidedPace : 1;
    }

    public void OnHitRunway()
    {
        Delivered++;
        if (!IsPlaying)
        {
            ShowResult(); // This box was still falling when the round ended.
            return;
        }
        guide.Hide();
        ChangeScore(1);
        if (CurrentScore < difficultyThreshold) return;

        var lostSize = (CurrentScore - difficultyThreshold) / PointsToHalfSize * 0.5f;
        var shipScale = MathF.Max(minRunwayScale, 1 - lostSize);
        shipMarker.UniformScale = shipScale;
        runwaySpawner.SetRunwayScale(shipScale);
    }

    public void OnMissRunway()
    {
        if (!IsPlaying) return;
        ChangeScore(-1);
        if (CurrentScore < 1) GameOver();
    }

    /// <param name="points">Points to add to the score. They are negative after a miss.</param>
    void ChangeScore(int points)
    {
        CurrentScore += points;
        scoreText.Text = $"{CurrentScore}";
        scoreText.PunchScale();
    }

    void GameOver()
    {
        runwaySpawner.StopSpawning();
        planeController.StopPlaneAnimation();
        ShowResult();
        Lose(failPanel);
    }

    void ShowResult() => resultText.Text = $"送到了 {Delivered} 个包裹！";
}
