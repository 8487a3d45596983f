namespace Whale.Vision.RingAndFish;

/// <summary>
/// The child catches fish for five minutes. The halves of the ring move apart according to the range measured for the child's eyes.
/// </summary>
public sealed class jhtyGameManager : Game
{
    /// <summary>Seconds after which another kind of fish appears and fish get faster.</summary>
    const float StepSeconds = 40;

    /// <summary>Points per second by which fish get faster each time.</summary>
    const float SpeedStep = 25;

    /// <summary>Points per second of the fastest fish, at the start and at most.</summary>
    const float SlowFish = 75, FastFish = 200;

    /// <summary>
    /// Seconds without a catch after which the child may repeat the measurement, because the halves may be too far apart to fuse.
    /// </summary>
    const float InVain = 20;

    /// <summary>Seconds for which the guiding hand waits, and seconds in which it then drags the ring to a fish.</summary>
    const float RestSeconds = 0.8f, LeadSeconds = 1.2f;

    /// <summary>Seconds of a game.</summary>
    const float gameTime = 300;

    /// <summary>Average seconds between new fish.</summary>
    const float fishSpawnInterval = 3;

    /// <summary>Smallest and largest number of fish at the same time.</summary>
    const int minFishCount = 4, maxFishCount = 8;

    public jhtyCircleController ring;
    public jhtyFishSpawner fishSpawner;
    public Clock clock;
    public Label scoreText, finalScoreText;
    public Node gameOverPanel;

    /// <summary>Opens the measurement. It appears when the child has caught nothing for <see cref="InVain"/> seconds.</summary>
    public Button retestButton;

    float gatherDistance, spreadDistance;

    public int Score { get; private set; }

    float Passed => gameTime - clock.Left;

    /// <param name="gather">Largest distance of each half from the middle when the eyes converge, in millimetres.</param>
    /// <param name="spread">Largest distance when the eyes diverge, in millimetres.</param>
    public void StartGame(float gather, float spread)
    {
        (gatherDistance, spreadDistance) = (gather, spread);
        Play();
    }

    public void AddScore(int points)
    {
        if (!IsPlaying) return;
        Score += points;
        scoreText.SetText($"{Score}");
        ExpectCatch();
    }

    /// <summary>Adds fish until the smallest number is reached.</summary>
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
        ring.StartAutoMovement(Ruler.Points(gatherDistance), Ruler.Points(spreadDistance));
        Refill();
        ResumeSpawning();
        ExpectCatch();
        Run(ShowHowToCatch());
    }

    /// <summary>
    /// Lets a hand drag the ring to a fish until the child has caught one. The hand stays away while a finger is down, and its catches
    /// don't count.
    /// </summary>
    IEnumerator<Wait> ShowHowToCatch()
    {
        var edge = ring.Node.AddChild("Edge").At(jhtyCircleController.Grip.X, jhtyCircleController.Grip.Y);
        for (ring.HasGrip = true; Score == 0;)
        {
            var start = ring.Node.LocalPosition2D;
            var fish = fishSpawner.Nearest(start);
            for (var time = -RestSeconds; fish && !Input.IsPointerDown && Guide(edge, isTime: time > 0); time += Time.Delta)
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
