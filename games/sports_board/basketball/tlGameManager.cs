namespace Whale.SportsBoard.Basketball;

/// <summary>A basketball game. The child scores one point per basket, and gets a grade at the end.</summary>
public sealed class tlGameManager : Game
{
    /// <summary>Tag of the floor. A ball that touches the floor has missed. The word means "obstacle".</summary>
    public const string GroundTag = "zhangai";

    const int MinScoreForGradeA = 8;
    const int MinScoreForGradeB = 6;

    /// <summary>Number of balls in a round. With less than 6, the child wins only if every ball scores.</summary>
    public int totalBalls = 10;

    /// <summary>Seconds on the clock at the start. The round goes on when they are over.</summary>
    public float challengeTime = 60;

    public Node gameOverPanel;
    public Node ring;
    public RoundClock timer;
    public tlUIManager uiManager;
    public tlInputManager inputManager;

    /// <summary>The animals at the edge of the court. They jump each time the child scores.</summary>
    public Figure[] friends = [];

    int scoredBalls;
    int missedBalls;
    int comboCount;
    int maxCombo;

    protected override void ResetRound()
    {
        scoredBalls = 0;
        missedBalls = 0;
        comboCount = 0;
        maxCombo = 0;
        inputManager.ResetInputManager();
        uiManager.HideComboEffect();
        ShowCounts();
    }

    /// <summary>
    /// Starts a clock that only encourages the child to hurry. When the time is up, the clock stays at 00:00 and the game continues.
    /// </summary>
    protected override void Begin() => timer.Begin(challengeTime, end: timer.Stop);

    protected override void OnUpdate()
    {
        uiManager.timerBar.Fraction = timer.SecondsLeft / challengeTime;
        GuideThrow();
    }

    /// <summary>Lets the guide hand drag from the ball to the hoop, until the child does the same.</summary>
    void GuideThrow()
    {
        var ballInHands = inputManager.ballSpawnPoint;
        if (!ballInHands.IsActive || inputManager.IsAiming) return;
        var toRing = World.Viewport.ScreenPositionOf(ring) - World.Viewport.ScreenPositionOf(ballInHands);
        ShowGuideHand(ballInHands, drag: toRing);
    }

    public void OnBasketballScored()
    {
        if (!IsPlaying) return;
        scoredBalls++;
        comboCount++;
        maxCombo = Math.Max(maxCombo, comboCount);
        Sound.Play(Sounds.Combo(comboCount));
        foreach (var friend in friends) friend.MoveBy(new(0, 0.7f), 0.2f).Ease(Ease.Out).PingPong();
        if (comboCount > 1) uiManager.ShowComboEffect(comboCount);
        CountBall();
    }

    public void OnBasketballMissed()
    {
        if (!IsPlaying) return;
        missedBalls++;
        comboCount = 0;
        Sound.Play(Sounds.Wrong);
        foreach (var friend in friends) friend.ScaleTo(new Vector3(1.1f, 0.85f, 1), 0.2f).PingPong();
        uiManager.HideComboEffect();
        CountBall();
    }

    void CountBall()
    {
        ShowCounts();
        if (scoredBalls + missedBalls < totalBalls) return;

        var grade = CalculateGrade(scoredBalls, totalBalls);
        uiManager.ShowResult(scoredBalls, missedBalls, totalBalls, grade, maxCombo);
        var hasWon = grade != "C";
        if (hasWon) Win(gameOverPanel);
        else Lose(gameOverPanel);
    }

    void ShowCounts()
    {
        var remainingBalls = totalBalls - scoredBalls - missedBalls;
        uiManager.UpdateCounts(scoredBalls, remainingBalls, totalBalls);
    }

    public static string CalculateGrade(int scored, int total)
    {
        if (scored >= total) return "S";
        if (scored >= MinScoreForGradeA) return "A";
        return scored >= MinScoreForGradeB ? "B" : "C";
    }
}
