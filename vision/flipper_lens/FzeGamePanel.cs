using Whale.Vision.Following;
using Whale.Vision.Optotypes;
using static Whale.Vision.FlipperLens.FzeECharacter;

namespace Whale.Vision.FlipperLens;

/// <summary>
/// Five minutes with an E that is large and small by turns. The better the child reads the small one, the smaller both get.
/// </summary>
public sealed class FzeGamePanel : Game
{
    /// <summary>Answers of one kind in a row, on the small E, that change the sizes.</summary>
    const int Streak = 5;

    public FzeECharacter eCharacter;
    public Button upButton, downButton, leftButton, rightButton;
    public Label scoreText;
    public Clock clock;
    public Bar trainingProgress;
    public Node statisticsPage;
    public FzeStatisticsPanel statisticsPanel;

    /// <summary>Shows when the child has to turn the lenses over.</summary>
    internal Flipper flipper = null!;

    /// <summary>Holds it before the eyes, and is sorry for a moment after a wrong answer.</summary>
    internal Face reader = null!;

    /// <summary>Seconds of a game, of the change from one size to the other, and before it.</summary>
    const float gameDuration = 300, transitionDuration = 0.3f, feedbackDuration = 0.3f;

    /// <summary>After a wrong answer, until its sign is gone: the next E has nothing to do with it.</summary>
    const float SorrySeconds = 0.9f;

    /// <summary>Seconds in which the child does nothing until a hand shows the answer.</summary>
    const float Patience = 10;

    /// <summary>The acuity that it takes to read the large and the small E at the start, and the limits of both.</summary>
    const float bigStateVision = 0.5f, smallStateVision = 0.7f, minVision = 0.1f, maxVision = 1.5f;

    /// <summary>Millimetres of the E that takes an acuity of 1, as in the test of it. Only what is so small is blurred by the wrong lens.</summary>
    const float HeightOfOne = 2.9f;

    const float scaleRatio = 1.26f;

    int correctCount, wrongCount;

    /// <summary>Right answers in a row on the small E, or wrong ones if it is below 0.</summary>
    int smallStateStreak;

    float difficultyMultiplier;
    bool isBigState, isTransitioning;

    /// <summary>Whether a hand has shown the answer, which then doesn't tell how well the child sees.</summary>
    bool isHelped;

    protected override void OnCreate()
    {
        upButton.OnClick(() => OnDirectionButtonClicked(upButton, Direction.Up));
        downButton.OnClick(() => OnDirectionButtonClicked(downButton, Direction.Down));
        leftButton.OnClick(() => OnDirectionButtonClicked(leftButton, Direction.Left));
        rightButton.OnClick(() => OnDirectionButtonClicked(rightButton, Direction.Right));
    }

    protected override void OnUpdate()
    {
        if (IsPlaying) trainingProgress.Fraction = 1 - clock.Left / gameDuration;
        Button[] buttons = [upButton, rightButton, downButton, leftButton];
        isHelped |= Guide(isTransitioning ? null : buttons[(int)eCharacter.currentDirection], after: Patience);
    }

    protected override void Begin()
    {
        this.StopTweens();
        reader.IsSorry = isHelped = false;
        (correctCount, wrongCount, smallStateStreak) = (0, 0, 0);
        (isBigState, isTransitioning, difficultyMultiplier) = (true, false, MathF.Max(1, LeastMultiplier));
        ShowScore();
        eCharacter.currentDirection = (Direction)Random.Range(0, 4);
        eCharacter.Height = CalculateECharSize();
        clock.Begin(gameDuration, () =>
        {
            if (statisticsPanel.SetGameData(correctCount, wrongCount, gameDuration)) Win(statisticsPage);
            else End(statisticsPage);
        });
    }

    void OnDirectionButtonClicked(Button button, Direction selected)
    {
        if (isTransitioning || !IsPlaying) return;
        var isCorrect = selected == eCharacter.currentDirection;
        if (isCorrect) correctCount++;
        else wrongCount++;
        if (!isBigState && !isHelped) CountStreak(isCorrect);
        if (isCorrect) button.Accept();
        else button.Refuse();
        reader.IsSorry = !isCorrect;
        ShowScore();
        isHelped = false;
        Run(ChangeState(isCorrect ? feedbackDuration : SorrySeconds));
    }

    void CountStreak(bool isCorrect)
    {
        smallStateStreak = isCorrect ? Math.Max(0, smallStateStreak) + 1 : Math.Min(0, smallStateStreak) - 1;
        if (Math.Abs(smallStateStreak) < Streak) return;
        smallStateStreak = 0;
        AdjustDifficulty(isCorrect);
    }

    /// <summary>Keeps the strokes of the small E at least a pixel wide.</summary>
    float LeastMultiplier => smallStateVision * MathF.Max(1 / maxVision, TumblingE.Squares * Ruler.Pixel / HeightOfOne);

    /// <summary>Makes both sizes smaller or larger, from the next change on.</summary>
    void AdjustDifficulty(bool increase)
    {
        difficultyMultiplier = increase
            ? MathF.Max(difficultyMultiplier / scaleRatio, LeastMultiplier)
            : MathF.Min(difficultyMultiplier * scaleRatio, bigStateVision / minVision);
        Log.Info($"难度调整：倍数 = {difficultyMultiplier:F2}");
    }

    IEnumerator<Wait> ChangeState(float pause)
    {
        isTransitioning = true;
        yield return Wait.Seconds(pause);
        reader.IsSorry = false;
        Sound.Play(Sounds.Turn);
        flipper.Turn();
        isBigState = !isBigState;
        eCharacter.currentDirection = (Direction)(((int)eCharacter.currentDirection + Random.Range(1, 4)) % 4);
        yield return this.Animate(eCharacter.Height, CalculateECharSize(), transitionDuration, height => eCharacter.Height = height).Ease(EaseOutCubic);
        isTransitioning = false;
    }

    /// <summary>In millimetres.</summary>
    float CalculateECharSize() => HeightOfOne / (isBigState ? bigStateVision : smallStateVision) * difficultyMultiplier;

    static float EaseOutCubic(float t) => 1 - Ease.InCubic(1 - t);

    void ShowScore()
    {
        var accuracy = correctCount == 0 ? 0 : 100f * correctCount / (correctCount + wrongCount);
        scoreText.SetText($"正确: {correctCount}  错误: {wrongCount}  正确率: {accuracy:F0}%");
    }
}
