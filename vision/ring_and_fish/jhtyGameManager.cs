namespace Whale.Vision.RingAndFish;

/// <summary>
/// The child catches fish with a ring until the time is up. Each eye sees its own copy of the ring. The tests before the game determine how
/// far these copies move apart.
/// </summary>
public sealed class jhtyGameManager : Game
{
    /// <summary>Interval in seconds at which another kind of fish joins and new fish get faster.</summary>
    const float StepSeconds = 40;

    /// <summary>
    /// At the start of a game, the fastest fish are this much faster than the slowest ones, in points per second. Every
    /// <see cref="StepSeconds"/> seconds, the difference increases by the same number.
    /// </summary>
    const float SpeedIncrease = 25;

    /// <summary>If the child catches no fish for this many seconds, they may repeat the eye tests.</summary>
    const float SecondsBeforeRetest = 20;

    /// <summary>Seconds for which the guide hand rests before and after it drags the ring to a fish.</summary>
    const float HandRestSeconds = 0.8f;

    /// <summary>Seconds that the guide hand takes to drag the ring to a fish.</summary>
    const float HandDragSeconds = 1.2f;

    /// <summary>Duration of a game in seconds.</summary>
    public float gameTime = 300;

    /// <summary>Average seconds between new fish.</summary>
    public float fishSpawnInterval = 3;

    /// <summary>Largest number of fish at the same time.</summary>
    public int maxFishCount = 8;

    public jhtyCircleController ring;
    public jhtyFishSpawner fishSpawner;
    public RoundClock clock;
    public Label scoreText, finalScoreText;
    public Node gameOverPanel;

    /// <summary>The page with the eye tests.</summary>
    public Node selectionPanel;

    /// <summary>
    /// Repeats the eye tests. The button appears when the child has caught no fish for <see cref="SecondsBeforeRetest"/> seconds.
    /// </summary>
    public Button retestButton;

    // Results of the tests for convergence and for divergence, in millimetres.
    float gatherDistance;
    float spreadDistance;

    public int Score { get; private set; }

    /// <param name="gather">Result of the convergence test: each picture moved this many millimetres until the child saw double.</param>
    /// <param name="spread">Result of the divergence test: each picture moved this many millimetres until the child saw double.</param>
    public void StartGame(float gather, float spread)
    {
        gatherDistance = gather;
        spreadDistance = spread;
        Play();
    }

    /// <summary>
    /// Starts another round. If both eye tests had the result 0, they are repeated first, because the copies of the ring would never move.
    /// </summary>
    public void RestartGame()
    {
        var canSeparate = gatherDistance > 0 || spreadDistance > 0;
        if (canSeparate) Play();
        else selectionPanel.Open();
    }

    protected override void ResetRound()
    {
        ring.StopAutoMovement();
        fishSpawner.ClearAllFish();
        Score = 0;
        scoreText.Text = "0";
    }

    protected override void Begin()
    {
        clock.Begin(gameTime, EndGame);
        ring.StartAutoMovement(Ruler.FromMillimetres(gatherDistance), Ruler.FromMillimetres(spreadDistance));
        Refill();
        ScheduleNextFish();
        ScheduleRetestOffer();
        Run(ShowHowToCatch());
    }

    /// <summary>Adds a fish if there is none, so that the child never has to wait for the next one.</summary>
    public void Refill()
    {
        if (fishSpawner.GetCurrentFishCount() == 0) SpawnFish();
    }

    void ScheduleNextFish()
    {
        var seconds = fishSpawnInterval * Random.Range(0.7f, 1.3f);
        After(seconds, () =>
        {
            if (fishSpawner.GetCurrentFishCount() < maxFishCount) SpawnFish();
            ScheduleNextFish();
        });
    }

    void SpawnFish()
    {
        var secondsPlayed = gameTime - clock.SecondsLeft;
        var step = (int)(secondsPlayed / StepSeconds);
        fishSpawner.SpawnFish(this, kindCount: step + 1, speedRange: (step + 1) * SpeedIncrease);
    }

    /// <summary>Hides the <see cref="retestButton"/>, and shows it again if the child catches no fish.</summary>
    void ScheduleRetestOffer()
    {
        retestButton.Node.Hide();
        Cancel(OfferRetest);
        After(SecondsBeforeRetest, OfferRetest);
    }

    void OfferRetest() => retestButton.Node.Show();

    /// <summary>Lets the guide hand drag the ring until the child catches a fish.</summary>
    IEnumerator<Wait> ShowHowToCatch()
    {
        var gripOffset = jhtyCircleController.GripOffset;
        // The grip is the invisible point at which the hand holds the ring.
        var grip = ring.Node.AddChild("Grip").At(gripOffset.X, gripOffset.Y);
        while (Score == 0)
        {
            var start = ring.Node.LocalPosition2D;
            var fish = fishSpawner.NearestFish(start);
            var dragSeconds = -HandRestSeconds; // negative until the hand begins to drag the ring
            // Ends when the ring has caught the fish, or when the child touches the screen.
            while (fish && !Input.IsPointerHeld)
            {
                var isDragging = dragSeconds > 0;
                ShowGuideHand(grip, isDragging ? HandGesture.Hold : HandGesture.Wait);
                if (!IsGuided) break; // After following the hand a few times, the child sees it only when they are stuck.
                ring.WasMovedByGuideHand = true;
                var progress = Math.Clamp(dragSeconds / HandDragSeconds, 0, 1);
                ring.Node.LocalPosition2D = Vector2.Lerp(start, fish.LocalPosition2D, Ease.Smooth(progress));
                yield return Wait.NextFrame;
                dragSeconds += Time.Delta;
            }
            yield return Wait.While(() => Input.IsPointerHeld);
            yield return Wait.Seconds(HandRestSeconds);
        }
        grip.Destroy();
    }

    public void AddScore(int points)
    {
        if (!IsPlaying) return;
        Score += points;
        scoreText.Text = $"{Score}";
        ScheduleRetestOffer();
    }

    void EndGame()
    {
        ring.StopAutoMovement();
        fishSpawner.ClearAllFish();
        finalScoreText.Text = $"最终分数: {Score}";
        if (Score > 0) Win(gameOverPanel);
        else Lose(gameOverPanel);
    }
}
