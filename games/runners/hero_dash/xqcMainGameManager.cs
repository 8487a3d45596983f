namespace Whale.Runners.HeroDash;

/// <summary>Measures how far the hero swims. Once per run, the child may continue after a crash.</summary>
public sealed class xqcMainGameManager : Game
{
    const string RecordSetting = "record";

    /// <summary>Seconds that the clock on the <see cref="continueBlock"/> counts down, while the child can choose to continue.</summary>
    const float OfferSeconds = 4;

    /// <summary>The clock on the <see cref="continueBlock"/> starts after this many seconds, so that the child sees the demo twice.</summary>
    const float OfferClockDelay = 5;

    /// <summary>Multiplier for the hero's speed while the guide hand shows what to do, so that the child has time to follow.</summary>
    const float GuidedSpeedFactor = 0.15f;

    /// <summary>Whether the first run begins as soon as the scene opens, without the start page.</summary>
    public bool playOnAwake;

    public xqcHero hero;
    public xqcObstacleGenerator obstacleGenerator;
    public CameraFollower follower;

    /// <summary>Difficulties in the order in which the hero reaches them. The first one has to begin at a distance of 0.</summary>
    public xqcDifficultyConfigAsset[] difficultyConfigAssets = [];

    /// <summary>The page that offers to continue after a crash.</summary>
    public Node continueBlock;

    /// <summary>Despite its name, this is the result page.</summary>
    public Node defaultBlock;

    /// <summary>Despite its name, this is a clock. It shows how many seconds are left to continue after a crash.</summary>
    public RoundClock countdownText;

    /// <summary>The current distance during a run.</summary>
    public Label distanceText;

    /// <summary>The best result on the first page.</summary>
    public Label highscoreText;

    // The distance and the best result on the result page.
    public Label retryScoreText, oldScoreText;

    // The distance and the best result on the page that offers to continue.
    public Label continueScoreText, oldScoreContinueText;

    /// <summary>The numbers 3, 2, 1 before the hero starts.</summary>
    Node? countdown;

    /// <summary>Whether the child has already had the chance to continue this run.</summary>
    bool couldHaveContinuedAlready;

    /// <summary>Distance in units from the start of the run.</summary>
    public float CurrentDistance => hero.Node.Position2D.X;

    protected override void OnCreate()
    {
        hero.Died = Crash;
        if (playOnAwake) After(0, Play);
    }

    protected override void ResetRound()
    {
        couldHaveContinuedAlready = false;
        highscoreText.Text = $"最远 {Format(Settings.GetFloat(RecordSetting))} 米";
        PutHero(x: 0);
    }

    void PutHero(float x)
    {
        if (countdown) countdown.Destroy();
        hero.PrepareToRun(x);
        follower.JumpToTarget();
        obstacleGenerator.ResetGenerator();
    }

    protected override void Begin()
    {
        UpdateDifficulty();
        countdown = Countdown(from: 3, () => hero.IsAlive = true);
    }

    protected override void OnUpdate()
    {
        distanceText.Text = Format(CurrentDistance);
        if (hero.IsAlive) UpdateDifficulty();
    }

    /// <summary>
    /// Chooses the obstacles and the hero's speed for the current distance. While the guide hand is visible, the hero is slower.
    /// </summary>
    void UpdateDifficulty()
    {
        var difficulty = difficultyConfigAssets.Last(asset => asset.distanceToReachToUnlockThisDifficulty <= CurrentDistance);
        obstacleGenerator.Obstacles = difficulty.obstacles;
        var buttonToPress = ButtonToPress(difficulty.speedCoefficient);
        if (buttonToPress) ShowGuideHand(buttonToPress, HandGesture.Hold);
        var isGuided = buttonToPress && IsGuided;
        hero.SpeedCoefficient = difficulty.speedCoefficient * (isGuided ? GuidedSpeedFactor : 1);
    }

    /// <summary>Returns the button to press for the next obstacle, or null if it isn't time to press one.</summary>
    /// <param name="speedCoefficient">Multiplier for the hero's speed after the child has pressed the button.</param>
    Button? ButtonToPress(float speedCoefficient)
    {
        var obstacle = obstacleGenerator.Next;
        if (!obstacle || hero.IsJumping || hero.IsDashing) return null;
        // A slow hero makes short jumps. They have to begin nearer to the obstacle, so that they end this far behind its middle.
        const float distanceBehindRock = 2.2f;
        const float distanceBehindBuoy = 1.5f;
        var jumpReach = hero.JumpLength(JumpType.Up, speedCoefficient) - distanceBehindRock;
        var diveReach = hero.JumpLength(JumpType.Down, speedCoefficient) - distanceBehindBuoy;
        // HeroDashScene gives the obstacles their names.
        var (button, pressDistance) = obstacle.Name switch
        {
            "Rock" => (hero.jumpUpButton, MathF.Min(jumpReach, 5)),
            "Buoy" => (hero.jumpDownButton, MathF.Min(diveReach, 4)),
            _ => (hero.dashButton, 9),
        };
        var distance = obstacle.Position2D.X - CurrentDistance;
        return distance < pressDistance ? button : null;
    }

    protected override void SaveResult() => SaveBest(RecordSetting, MathF.Floor(CurrentDistance));

    void Crash()
    {
        SaveResult(); // The next page shows whether this is a record.
        if (couldHaveContinuedAlready) GameOver(ResultDelay, hero);
        else After(ResultDelay, OfferContinue);
    }

    void OfferContinue()
    {
        couldHaveContinuedAlready = true;
        ShowResult(continueScoreText, oldScoreContinueText);
        continueBlock.Open(back: Decline);

        // The clock stands still at first, while the child watches the demo on this page.
        countdownText.Begin(OfferSeconds, Decline);
        countdownText.Stop();
        // The child may have continued by then. The clock is hidden in that case, and a hidden clock doesn't run.
        After(OfferClockDelay, countdownText.Resume);
    }

    /// <summary>Continues the run where the hero crashed.</summary>
    public void Continue()
    {
        continueBlock.Close();
        PutHero(CurrentDistance);
        Begin();
    }

    void Decline() => GameOver(after: 0);

    /// <param name="crashedHero">The hero to show in a close-up, or null for a result page without one.</param>
    void GameOver(float after, xqcHero? crashedHero = null)
    {
        ShowResult(retryScoreText, oldScoreText);
        WinIfRecordElseLose(defaultBlock, after, closeUpOf: crashedHero);
    }

    void ShowResult(Label distanceLabel, Label bestLabel)
    {
        distanceLabel.Text = $"游了 {Format(CurrentDistance)} 米";
        bestLabel.Text = IsRecord ? "新纪录！" : $"最远 {Format(Settings.GetFloat(RecordSetting))} 米";
    }

    /// <summary>Formats a distance as a whole number, with a space as the thousands separator.</summary>
    static string Format(float distance) => $"{MathF.Floor(distance):N0}".Replace(',', ' ');
}
