namespace Whale.SportsBoard.Basketball;

/// <summary>Ten balls, a point for each that goes in, and a grade in the end.</summary>
public sealed class tlGameManager : Single<tlGameManager>
{
    /// <summary>Where a ball touches it, it has missed.</summary>
    public const string GroundTag = "zhangai";

    const int totalBalls = 10;
    const float challengeTime = 60;

    /// <summary>Seconds in which the last ball is seen before the result covers it.</summary>
    const float LastLook = 1.3f;

    public tlUIManager uiManager;
    public tlInputManager inputManager;

    /// <summary>They jump at each basket.</summary>
    public Figure[] friends = [];

    int scoredBalls, missedBalls, comboCount, maxCombo;

    public bool IsGameActive { get; private set; }

    public void StartGame()
    {
        Cancel(ShowResult);
        (IsGameActive, scoredBalls, missedBalls, comboCount, maxCombo) = (true, 0, 0, 0, 0);
        inputManager.ResetInputManager();
        uiManager.ShowGamePanel(challengeTime);
        ShowCounts();
    }

    /// <summary>Back to the start panel.</summary>
    public void Stop()
    {
        Cancel(ShowResult);
        IsGameActive = false;
        inputManager.ResetInputManager();
        uiManager.ShowStartPanel();
    }

    public void OnBasketballScored()
    {
        if (!IsGameActive) return;
        scoredBalls++;
        maxCombo = Math.Max(maxCombo, ++comboCount);
        Sound.Play(Sounds.Combo(comboCount));
        foreach (var friend in friends) friend.MoveBy(new(0, 0.7f), 0.2f).Ease(Ease.Out).Swing();
        if (comboCount > 1) uiManager.ShowComboEffect(comboCount);
        CountBall();
    }

    public void OnBasketballMissed()
    {
        if (!IsGameActive) return;
        missedBalls++;
        comboCount = 0;
        Sound.Play(Sounds.Wrong);
        foreach (var friend in friends) friend.ScaleTo(new Vector3(1.1f, 0.85f, 1), 0.2f).Swing();
        uiManager.HideComboEffect();
        CountBall();
    }

    void CountBall()
    {
        ShowCounts();
        if (scoredBalls + missedBalls < totalBalls) return;
        IsGameActive = false;
        After(LastLook, ShowResult);
    }

    void ShowCounts() => uiManager.UpdateCounts(scoredBalls, totalBalls - scoredBalls - missedBalls, totalBalls);
    void ShowResult() => uiManager.ShowGameOverPanel(scoredBalls, missedBalls, totalBalls, CalculateGrade(scoredBalls, totalBalls), maxCombo);

    public static string CalculateGrade(int scored, int total) => scored switch
    {
        _ when scored >= total => "S",
        > 7 => "A",
        > 5 => "B",
        _ => "C",
    };
}
