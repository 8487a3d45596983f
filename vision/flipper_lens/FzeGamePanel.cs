using Whale.Vision.Following;
using Whale.Vision.Optotypes;
using static Whale.Vision.FlipperLens.FzeECharacter;

namespace Whale.Vision.FlipperLens;

/// <summary>
/// Alternates between a large and a small letter E for five minutes. The better the child reads the small one, the smaller both become.
/// </summary>
public sealed class FzeGamePanel : Game
{
    /// <summary>After this many right answers in a row, the letters get smaller. After this many wrong ones, they get larger.</summary>
    const int Streak = 5;

    public FzeECharacter eCharacter;
    public Button upButton, downButton, leftButton, rightButton;
    public Label scoreText;
    public RoundTimer clock;
    public Bar trainingProgress;
    public Node statisticsPage;
    public FzeStatisticsPanel statisticsPanel;

    /// <summary>The picture of the lenses, which flips when the child has to flip the real ones.</summary>
    internal Flipper flipper = null!;

    /// <summary>Cartoon face that looks sorry for a moment after a wrong answer.</summary>
    internal Face reader = null!;

    /// <summary>Duration of a game in seconds.</summary>
    const float gameDuration = 300;

    /// <summary>Duration of the letter's size change, in seconds.</summary>
    const float transitionDuration = 0.3f;

    /// <summary>Seconds between an answer and the next letter.</summary>
    const float feedbackDuration = 0.3f;

    /// <summary>Seconds without input after which the guide hand shows the answer.</summary>
    const float Patience = 10;

    /// <summary>Visual acuity (1 is normal) needed to read the large letter at the start of a game from one metre away.</summary>
    const float bigStateVision = 0.5f;

    /// <summary>Visual acuity (1 is normal) needed to read the small letter at the start of a game from one metre away.</summary>
    const float smallStateVision = 0.7f;

    /// <summary>Visual acuity (1 is normal) needed to read the largest letter of the game from one metre away.</summary>
    const float minVision = 0.1f;

    /// <summary>Visual acuity (1 is normal) needed to read the smallest letter of the game from one metre away.</summary>
    const float maxVision = 1.5f;

    /// <summary>
    /// Height in millimetres of a letter that takes a visual acuity of 1 to read from one metre away. The child sits at half that distance,
    /// where half the acuity is enough. Larger letters could be read through the wrong lens, without focusing.
    /// </summary>
    const float HeightOfOne = 1.45f;

    const float scaleRatio = 1.26f;

    int correctCount, wrongCount;

    /// <summary>Number of right answers in a row while the letter is small. Negative for wrong answers in a row.</summary>
    int smallStateStreak;

    float difficultyMultiplier;
    bool isBigState, isTransitioning;

    /// <summary>Whether the guide hand has shown the answer.</summary>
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
        if (IsPlaying) trainingProgress.Fraction = 1 - clock.SecondsLeft / gameDuration;
        Button[] buttons = [upButton, rightButton, downButton, leftButton];
        isHelped |= ShowGuideHand(isTransitioning ? null : buttons[(int)eCharacter.currentDirection], idleSeconds: Patience);
    }

    protected override void Begin()
    {
        this.StopTweens();
        reader.IsSorry = isHelped = false;
        (correctCount, wrongCount, smallStateStreak) = (0, 0, 0);
        (isBigState, isTransitioning, difficultyMultiplier) = (true, false, MathF.Max(1, MinMultiplier));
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
        if (isCorrect) button.MarkCorrect();
        else button.MarkWrong(seconds: feedbackDuration + transitionDuration);
        reader.IsSorry = !isCorrect;
        ShowScore();
        isHelped = false;
        Run(ChangeState());
    }

    void CountStreak(bool isCorrect)
    {
        smallStateStreak = isCorrect ? Math.Max(0, smallStateStreak) + 1 : Math.Min(0, smallStateStreak) - 1;
        if (Math.Abs(smallStateStreak) < Streak) return;
        smallStateStreak = 0;
        AdjustDifficulty(isCorrect);
    }

    /// <summary>Lower limit of <see cref="difficultyMultiplier"/>, so that no stroke of a letter is thinner than a pixel.</summary>
    float MinMultiplier => smallStateVision * MathF.Max(1 / maxVision, TumblingE.Squares * Ruler.PixelWidth / HeightOfOne);

    /// <summary>Makes the letters smaller if <paramref name="increase"/> is true, and larger if it is false.</summary>
    void AdjustDifficulty(bool increase)
    {
        difficultyMultiplier = increase
            ? MathF.Max(difficultyMultiplier / scaleRatio, MinMultiplier)
            : MathF.Min(difficultyMultiplier * scaleRatio, bigStateVision / minVision);
        Log.Info($"难度调整：倍数 = {difficultyMultiplier:F2}");
    }

    IEnumerator<Wait> ChangeState()
    {
        isTransitioning = true;
        yield return Wait.Seconds(feedbackDuration);
        Sound.Play(Sounds.Turn);
        flipper.Turn();
        isBigState = !isBigState;
        eCharacter.currentDirection = (Direction)(((int)eCharacter.currentDirection + Random.Range(1, 4)) % 4);
        yield return this.Animate(eCharacter.Height, CalculateECharSize(), transitionDuration, height => eCharacter.Height = height).Ease(EaseOutCubic);
        reader.IsSorry = false;
        isTransitioning = false;
    }

    /// <summary>Returns the height of the current letter E in millimetres.</summary>
    float CalculateECharSize() => HeightOfOne / (isBigState ? bigStateVision : smallStateVision) * difficultyMultiplier;

    static float EaseOutCubic(float t) => 1 - Ease.InCubic(1 - t);

    void ShowScore()
    {
        var accuracy = correctCount == 0 ? 0 : 100f * correctCount / (correctCount + wrongCount);
        scoreText.SetText($"正确: {correctCount}  错误: {wrongCount}  正确率: {accuracy:F0}%");
    }
}
