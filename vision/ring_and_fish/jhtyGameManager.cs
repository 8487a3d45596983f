namespace Whale.Vision.RingAndFish;

/// <summary>
/// The child catches fish with a ring for five minutes. The tests before the game determine how far the two halves of the ring move apart.
/// </summary>
public sealed class jhtyGameManager : Game
{
    /// <summary>Interval in seconds at which another kind of fish joins and new fish get faster.</summary>
    const float StepSeconds = 40;

    /// <summary>Increase of the maximum speed every <see cref="StepSeconds"/> seconds, in screen points per second.</summary>
    const float SpeedStep = 25;

    /// <summary>At the start of a game, fish swim slowly: at most this many screen points per second.</summary>
    const float SlowFish = 75;

    /// <summary>At the end of a game, fish swim at most this many screen points per second.</summary>
    const float FastFish = 200;

    /// <summary>If the child catches no fish for this many seconds, they may repeat the eye tests.</summary>
    const float InVain = 20;

    /// <summary>Seconds before the guide hand drags the ring to a fish, and duration of the drag in seconds.</summary>
    const float RestSeconds = 0.8f, LeadSeconds = 1.2f;

    /// <summary>Duration of a game in seconds.</summary>
    const float gameTime = 300;

    /// <summary>Average seconds between new fish.</summary>
    const float fishSpawnInterval = 3;

    /// <summary>Smallest and largest number of fish at the same time.</summary>
    const int minFishCount = 4, maxFishCount = 8;

    public jhtyCircleController ring;
    public jhtyFishSpawner fishSpawner;
    public RoundTimer clock;
    public Label scoreText, finalScoreText;
    public Node gameOverPanel;

    /// <summary>The page with the eye tests.</summary>
    public Node selectionPanel;

    /// <summary>Repeats the eye tests. The button appears when the child has caught no fish for <see cref="InVain"/> seconds.</summary>
    public Button retestButton;

    float gatherDistance, spreadDistance;

    public int Score { get; private set; }

    float Passed => gameTime - clock.SecondsLeft;

    /// <param name="gather">Result of the convergence test: each picture moved this many millimetres until the child saw double.</param>
    /// <param name="spread">Result of the divergence test: each picture moved this many millimetres until the child saw double.</param>
    public void StartGame(float gather, float spread)
    {
        (gatherDistance, spreadDistance) = (gather, spread);
        Play();
    }

    /// <summary>
    /// Starts another round. If both eye tests had the result 0, they are repeated first, because the halves of the ring would never move.
    /// </summary>
    public void RestartGame()
    {
        if (gatherDistance > 0 || spreadDistance > 0) Play();
        else selectionPanel.Open();
    }

    public void AddScore(int points)
    {
        if (!IsPlaying) return;
        Score += points;
        scoreText.SetText($"{Score}");
        ExpectCatch();
    }

    /// <summary>Adds fish until there are at least <see cref="minFishCount"/>.</summary>
    public void Refill()
    {
        while (fishSpawner.GetCurrentFishCount() < minFishCount) SpawnFish();
    }

    protected override void ResetRound()
    {
        ring.StopAutoMovement();
        fishSpawner.ClearAllFish();
        Score = 0;
        scoreText.SetText("0");
    }

    protected override void Begin()
    {
        clock.Begin(gameTime, EndGame);
        ring.StartAutoMovement(Ruler.FromMillimetres(gatherDistance), Ruler.FromMillimetres(spreadDistance));
        Refill();
        ResumeSpawning();
        ExpectCatch();
        Run(ShowHowToCatch());
    }

    /// <summary>Lets the guide hand drag the ring until the child catches a fish.</summary>
    IEnumerator<Wait> ShowHowToCatch()
    {
        var edge = ring.Node.AddChild("Edge").At(jhtyCircleController.Grip.X, jhtyCircleController.Grip.Y);
        for (ring.HasGrip = true; Score == 0;)
        {
            var start = ring.Node.LocalPosition2D;
            var fish = fishSpawner.Nearest(start);
            for (var time = -RestSeconds; fish && !Input.IsPointerDown && ShowGuideHand(edge, isTimeToPress: time > 0); time += Time.Delta)
            {
                ring.IsShowing = time > 0;
                ring.Node.LocalPosition2D = Vector2.Lerp(start, fish.LocalPosition2D, Ease.Smooth(Math.Clamp(time / LeadSeconds, 0, 1)));
                yield return Wait.NextFrame;
            }
            ring.IsShowing = false;
            yield return Wait.While(() => Input.IsPointerDown);
            yield return Wait.Seconds(RestSeconds);
        }
        edge.Destroy();
        ring.HasGrip = false;
    }

    void ResumeSpawning() => After(fishSpawnInterval * Random.Range(0.7f, 1.3f), () =>
    {
        if (fishSpawner.GetCurrentFishCount() < maxFishCount) SpawnFish();
        ResumeSpawning();
    });

    void SpawnFish()
    {
        var step = (int)(Passed / StepSeconds);
        fishSpawner.SpawnFish(this, step + 1, MathF.Min(FastFish, SlowFish + step * SpeedStep));
    }

    void ExpectCatch()
    {
        retestButton.Node.Hide();
        Cancel(OfferRetest);
        After(InVain, OfferRetest);
    }

    void OfferRetest() => retestButton.Node.Show();

    void EndGame()
    {
        ring.StopAutoMovement();
        fishSpawner.ClearAllFish();
        finalScoreText.SetText($"最终分数: {Score}");
        if (Score > 0) Win(gameOverPanel);
        else LoseUnlessRecord(gameOverPanel);
    }
}
