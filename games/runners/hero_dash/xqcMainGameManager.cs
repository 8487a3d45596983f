namespace Whale.Runners.HeroDash;

/// <summary>Measures how far the hero swims. Once per run, the child may continue after a crash.</summary>
public sealed class xqcMainGameManager : Game
{
    const string RecordSetting = "record";

    /// <summary>Seconds in which the child can choose to continue after a crash.</summary>
    const float OfferSeconds = 4;

    /// <summary>The countdown starts after this many seconds, so that the child can first see the demo twice.</summary>
    const float ShowSeconds = 5;

    /// <summary>Multiplier for the hero's speed while the guide hand shows what to do, so that the child has time to follow.</summary>
    const float Patience = 0.15f;

    public xqcHero hero;
    public xqcObstacleGenerator obstacleGenerator;
    public CameraFollower follower;
    public xqcDifficultyConfigAsset[] difficultyConfigAssets = [];
    public Node continueBlock, defaultBlock;
    public RoundTimer countdownText;
    public Label distanceText, highscoreText, retryScoreText, oldScoreText;

    /// <summary>The distance and the best result on the page that offers to continue.</summary>
    public Label continueScoreText, oldScoreContinueText;

    Node? countdown;
    bool couldHaveContinuedAlready;

    /// <summary>Distance in units from the start of the run.</summary>
    public float CurrentDistance => hero.Node.Position2D.X;

    protected override void OnCreate() => hero.Died = Crash;

    protected override void ResetRound()
    {
        couldHaveContinuedAlready = false;
        highscoreText.Text = $"最远 {Format(Settings.GetFloat(RecordSetting))} 米";
        PutHero(0);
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
        countdown = Countdown(3, () => hero.IsAlive = true);
    }

    /// <summary>Continues the run where the hero crashed.</summary>
    public void Continue()
    {
        continueBlock.Close();
        PutHero(CurrentDistance);
        Begin();
    }

    protected override void OnUpdate()
    {
        distanceText.Text = Format(CurrentDistance);
        if (hero.IsAlive) UpdateDifficulty();
    }

    /// <summary>Returns the button to press for the next obstacle, or null if it isn't time to press one.</summary>
    Button? Help()
    {
        var next = obstacleGenerator.Next;
        if (!next || hero.IsJumping || hero.IsDashing) return null;
        var (button, reach) = next.Name switch
        {
            "Rock" => (hero.jumpUpButton, 5f),
            "Buoy" => (hero.jumpDownButton, 4),
            _ => (hero.dashButton, 9),
        };
        return next.Position2D.X - CurrentDistance < reach ? button : null;
    }

    void UpdateDifficulty()
    {
        var difficulty = difficultyConfigAssets.Last(asset => asset.distanceToReachToUnlockThisDifficulty <= CurrentDistance);
        (hero.SpeedCoefficient, obstacleGenerator.Obstacles) = (difficulty.speedCoefficient * (ShowGuideHand(Help(), isTimeToPress: true) ? Patience : 1), difficulty.obstacles);
    }

    void Crash()
    {
        SaveBest(RecordSetting, MathF.Floor(CurrentDistance));
        if (couldHaveContinuedAlready) GameOver(ResultDelay, hero);
        else After(ResultDelay, OfferContinue);
    }

    void OfferContinue()
    {
        couldHaveContinuedAlready = true;
        ShowResult(continueScoreText, oldScoreContinueText);
        continueBlock.Open(back: Decline);
        countdownText.Begin(OfferSeconds, Decline);
        countdownText.Stop();
        After(ShowSeconds, countdownText.Resume);
    }

    void Decline() => GameOver(after: 0);

    void GameOver(float after, xqcHero? victim = null)
    {
        ShowResult(retryScoreText, oldScoreText);
        LoseUnlessRecord(defaultBlock, after, victim);
    }

    void ShowResult(Label distance, Label best)
    {
        distance.Text = $"游了 {Format(CurrentDistance)} 米";
        best.Text = IsRecord ? "新纪录！" : $"最远 {Format(Settings.GetFloat(RecordSetting))} 米";
    }

    /// <summary>Formats a distance as a whole number, with a space as the thousands separator.</summary>
    static string Format(float distance) => $"{MathF.Floor(distance):N0}".Replace(',', ' ');
}
