using static Whale.Vision.FlipperLens.FzeECharacter;

namespace Whale.Vision.FlipperLens;

/// <summary>
/// Five minutes with an E that is large and small by turns. The better the child reads the small one, the smaller both get.
/// </summary>
public sealed class FzeGamePanel : Component
{
    /// <summary>Answers of one kind in a row, on the small E, that change the sizes.</summary>
    const int Streak = 5;

    public FzeECharacter? eCharacter;
    public Button? upButton, downButton, leftButton, rightButton;
    public Label? timerText, scoreText;
    public Bar? trainingProgress;

    /// <summary>Seconds of a game, of the change from one size to the other, and before it.</summary>
    public float gameDuration = 300, transitionDuration = 0.3f, feedbackDuration = 0.3f;

    /// <summary>The acuity that it takes to read the large and the small E at the start, and the limits of both.</summary>
    public float bigStateVision = 0.5f, smallStateVision = 0.7f, minVision = 0.1f, maxVision = 1.5f;

    public float scaleRatio = 1.26f;

    int correctCount, wrongCount;

    /// <summary>Right answers in a row on the small E, or wrong ones if it is below 0.</summary>
    int smallStateStreak;

    float remainingTime, difficultyMultiplier;
    bool isBigState, isTransitioning;

    protected override void OnStart()
    {
        upButton.OnClick(() => OnDirectionButtonClicked(Direction.Up));
        downButton.OnClick(() => OnDirectionButtonClicked(Direction.Down));
        leftButton.OnClick(() => OnDirectionButtonClicked(Direction.Left));
        rightButton.OnClick(() => OnDirectionButtonClicked(Direction.Right));
    }

    /// <summary>Each time the panel is shown, a new game begins; hiding it ends the game.</summary>
    protected override void OnEnable() => StartGame();

    void StartGame()
    {
        this.StopTweens();
        (correctCount, wrongCount, smallStateStreak) = (0, 0, 0);
        (isBigState, isTransitioning, difficultyMultiplier, remainingTime) = (true, false, 1, gameDuration);
        ShowScore();
        ShowTime();
        if (eCharacter) eCharacter.currentDirection = (Direction)Random.Range(0, 4);
        SetSize(CalculateECharSize());
        Run(CountDown());
    }

    IEnumerator<Wait> CountDown()
    {
        while (remainingTime > 0)
        {
            yield return Wait.Seconds(1);
            remainingTime--;
            ShowTime();
        }
        if (FzeGameManager.Instance is { } manager) manager.ShowStatisticsPanel(correctCount, wrongCount, gameDuration);
    }

    void OnDirectionButtonClicked(Direction selected)
    {
        if (isTransitioning || !eCharacter) return;
        var isCorrect = selected == eCharacter.currentDirection;
        if (isCorrect) correctCount++;
        else wrongCount++;
        if (!isBigState) CountStreak(isCorrect);
        if (isCorrect) World.Find<FzeAudioManager>()?.PlayCorrectSound();
        else World.Find<FzeAudioManager>()?.PlayWrongSound();
        ShowScore();
        Run(ChangeState(eCharacter));
    }

    void CountStreak(bool isCorrect)
    {
        smallStateStreak = isCorrect ? Math.Max(0, smallStateStreak) + 1 : Math.Min(0, smallStateStreak) - 1;
        if (Math.Abs(smallStateStreak) < Streak) return;
        smallStateStreak = 0;
        AdjustDifficulty(isCorrect);
    }

    /// <summary>Makes both sizes smaller or larger, from the next change on.</summary>
    void AdjustDifficulty(bool increase)
    {
        difficultyMultiplier = increase
            ? MathF.Max(difficultyMultiplier / scaleRatio, smallStateVision / maxVision)
            : MathF.Min(difficultyMultiplier * scaleRatio, bigStateVision / minVision);
        Log.Info($"难度调整：倍数 = {difficultyMultiplier:F2}");
    }

    IEnumerator<Wait> ChangeState(FzeECharacter character)
    {
        isTransitioning = true;
        yield return Wait.Seconds(feedbackDuration);
        World.Find<FzeAudioManager>()?.PlayChangeSound();
        isBigState = !isBigState;
        character.currentDirection = (Direction)(((int)character.currentDirection + Random.Range(1, 4)) % 4);
        yield return this.Animate(character.Size.X, CalculateECharSize(), transitionDuration, SetSize).Ease(EaseOutCubic);
        isTransitioning = false;
    }

    /// <summary>In points of the screen.</summary>
    float CalculateECharSize() => 100 / (isBigState ? bigStateVision : smallStateVision) * difficultyMultiplier;

    static float EaseOutCubic(float t) => 1 - Ease.InCubic(1 - t);

    void SetSize(float size)
    {
        if (eCharacter) eCharacter.Size = new(size);
    }

    void ShowScore()
    {
        var accuracy = correctCount == 0 ? 0 : 100f * correctCount / (correctCount + wrongCount);
        scoreText.SetText($"正确: {correctCount}  错误: {wrongCount}  正确率: {accuracy:F0}%");
    }

    void ShowTime()
    {
        timerText.SetText($"剩余时间: {remainingTime.ToClock()}");
        if (trainingProgress) trainingProgress.Share = 1 - remainingTime / gameDuration;
    }
}
