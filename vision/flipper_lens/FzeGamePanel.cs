using Whale.Vision.Following;
using Whale.Vision.Optotypes;
using static Whale.Vision.FlipperLens.FzeECharacter;

namespace Whale.Vision.FlipperLens;

/// <summary>
/// The whole game, not only its panel. It alternates between a large and a small letter E. The better the child reads the small one, the
/// smaller both become. The next game continues with the size that the child has reached.
/// </summary>
public sealed class FzeGamePanel : Game
{
    /// <summary>Seconds without input after which the guide hand shows the answer.</summary>
    const float SecondsBeforeHand = 10;

    /// <summary>After this many right answers in a row, the letters get smaller. After this many wrong ones, they get larger.</summary>
    const int StreakToAdjust = 5;

    /// <summary>
    /// Height in millimetres of the smallest letter that a normal eye can read from one metre away. In the game, the child sits only half a
    /// metre away, so every letter is twice as easy to read. If it were even easier, the child could read it without focusing.
    /// </summary>
    const float HeightForNormalVision = 1.45f;

    /// <summary>Setting that stores the <see cref="difficultyMultiplier"/> with which the next game begins.</summary>
    const string ReachedMultiplierSetting = "ReachedMultiplier";

    /// <summary>Duration of a game in seconds.</summary>
    public float gameDuration = 300;

    /// <summary>Duration of the letter's size change, in seconds.</summary>
    public float transitionDuration = 0.3f;

    /// <summary>Seconds between an answer and the next letter.</summary>
    public float feedbackDuration = 0.3f;

    /// <summary>The size of the letters changes by this factor.</summary>
    public float scaleRatio = 1.26f;

    /// <summary>
    /// Visual acuity (1 is normal) needed to read the large letter from one metre away if <see cref="difficultyMultiplier"/> is 1.
    /// </summary>
    public float bigStateVision = 0.5f;

    /// <summary>
    /// Visual acuity (1 is normal) needed to read the small letter from one metre away if <see cref="difficultyMultiplier"/> is 1.
    /// </summary>
    public float smallStateVision = 0.7f;

    /// <summary>
    /// Lowest visual acuity (1 is normal) that the game measures. It is enough to read the largest letter from one metre away.
    /// </summary>
    public float minVision = 0.1f;

    /// <summary>Highest visual acuity that the game measures. It is needed to read the smallest letter from one metre away.</summary>
    public float maxVision = 1.5f;

    public FzeECharacter eCharacter;
    public Button upButton, downButton, leftButton, rightButton;
    public Label scoreText;
    public RoundClock clock;
    public Bar trainingProgress;

    /// <summary>The page with the result. The <see cref="statisticsPanel"/> writes its texts.</summary>
    public Node statisticsPage;

    public FzeStatisticsPanel statisticsPanel;

    /// <summary>The picture of the lenses, which flips when the child has to flip the real ones.</summary>
    internal Flipper flipper = null!;

    /// <summary>Cartoon face that looks sorry for a moment after a wrong answer.</summary>
    internal Face face = null!;

    /// <summary>The button of the latest answer, or null before the first one.</summary>
    Button? answeredButton;

    int correctCount;
    int wrongCount;

    /// <summary>Number of right answers in a row while the letter is small. Negative for wrong answers in a row.</summary>
    int smallStateStreak;

    /// <summary>
    /// Factor by which both letters are larger than <see cref="bigStateVision"/> and <see cref="smallStateVision"/> require. Despite its
    /// name, a larger factor makes the game easier.
    /// </summary>
    float difficultyMultiplier;

    /// <summary>Whether the letters have become smaller or larger since the start of the game.</summary>
    bool hasAdjusted;

    /// <summary>Whether the current letter is the large one.</summary>
    bool isBigState;

    /// <summary>Whether the next letter is about to appear.</summary>
    bool isTransitioning;

    /// <summary>Whether the guide hand has shown the answer.</summary>
    bool isHelped;

    /// <summary>
    /// Upper limit of <see cref="difficultyMultiplier"/>. The large letter then takes only the visual acuity <see cref="minVision"/> to
    /// read.
    /// </summary>
    float MaxMultiplier => bigStateVision / minVision;

    /// <summary>
    /// Lower limit of <see cref="difficultyMultiplier"/>: the smallest possible height of the small letter, divided by its height at a
    /// multiplier of 1. The letter then takes the visual acuity <see cref="maxVision"/> to read, or its strokes are one pixel wide.
    /// </summary>
    float MinMultiplier
    {
        get
        {
            // Heights of the small letter in millimetres.
            var unscaledHeight = HeightForNormalVision / smallStateVision;
            var minHeightForVision = HeightForNormalVision / maxVision;
            var minHeightForDisplay = TumblingE.SquaresPerSide * Ruler.PixelWidth; // Each square is at least one pixel wide.
            return MathF.Max(minHeightForVision, minHeightForDisplay) / unscaledHeight;
        }
    }

    protected override void OnCreate()
    {
        upButton.OnClick(() => OnDirectionButtonClicked(upButton, Direction.Up));
        downButton.OnClick(() => OnDirectionButtonClicked(downButton, Direction.Down));
        leftButton.OnClick(() => OnDirectionButtonClicked(leftButton, Direction.Left));
        rightButton.OnClick(() => OnDirectionButtonClicked(rightButton, Direction.Right));
    }

    protected override void Begin()
    {
        this.StopTweens(); // The letter may still be changing its size. The previous round's coroutines have ended with it.
        face.IsSorry = false;
        isHelped = false;
        correctCount = 0;
        wrongCount = 0;
        smallStateStreak = 0;
        isBigState = true;
        isTransitioning = false;
        hasAdjusted = false;
        // In the first game, even a very weak eye must be able to read the letters.
        var reachedMultiplier = Settings.GetFloat(ReachedMultiplierSetting, fallback: MaxMultiplier);
        difficultyMultiplier = MathF.Max(MathF.Min(reachedMultiplier, MaxMultiplier), MinMultiplier);
        ShowScore();
        eCharacter.currentDirection = (Direction)Random.Range(0, 4);
        eCharacter.Height = CalculateECharSize();
        clock.Begin(gameDuration, ShowResult);
    }

    void ShowResult()
    {
        var hasPassed = statisticsPanel.SetGameData(correctCount, wrongCount, gameDuration);
        if (hasPassed) Win(statisticsPage);
        else End(statisticsPage);
    }

    protected override void OnUpdate()
    {
        if (IsPlaying) trainingProgress.Fraction = 1 - clock.SecondsLeft / gameDuration;
        if (isTransitioning) return;

        // In the order of the directions.
        Button[] buttons = [upButton, rightButton, downButton, leftButton];
        var rightAnswer = buttons[(int)eCharacter.currentDirection];
        ShowGuideHand(rightAnswer, idleSeconds: SecondsBeforeHand);
        if (IsGuided) isHelped = true;
    }

    void OnDirectionButtonClicked(Button button, Direction selected)
    {
        if (isTransitioning || !IsPlaying) return;
        // Some children tap twice, or until they see an effect. The next letter is already visible by then.
        var isRepeatedTap = IsTapLate && button == answeredButton;
        if (isRepeatedTap) return;
        answeredButton = button;
        ExpectLateTaps(SlowestReaction);

        var isCorrect = selected == eCharacter.currentDirection;
        if (isCorrect) correctCount++;
        else wrongCount++;
        ShowScore();

        // Only answers to the small letter change the sizes. A child who needed the guide hand couldn't read it.
        if (!isBigState) CountStreak(isCorrect && !isHelped);
        isHelped = false;

        if (isCorrect) button.MarkCorrect();
        else button.MarkWrong(seconds: feedbackDuration + transitionDuration);
        face.IsSorry = !isCorrect;
        Run(ChangeState());
    }

    void ShowScore()
    {
        var accuracy = correctCount == 0 ? 0 : 100f * correctCount / (correctCount + wrongCount);
        scoreText.Text = $"正确: {correctCount}  错误: {wrongCount}  正确率: {accuracy:F0}%";
    }

    void CountStreak(bool isCorrect)
    {
        // An answer of the other kind starts a new streak.
        if (isCorrect) smallStateStreak = Math.Max(0, smallStateStreak) + 1;
        else smallStateStreak = Math.Min(0, smallStateStreak) - 1;
        if (Math.Abs(smallStateStreak) < StreakToAdjust) return;
        smallStateStreak = 0;
        AdjustDifficulty(isCorrect);
    }

    /// <param name="makeHarder">Whether the letters get smaller. Otherwise, they get larger.</param>
    void AdjustDifficulty(bool makeHarder)
    {
        var previousMultiplier = difficultyMultiplier;
        // The smaller the multiplier, the smaller and harder are the letters. If the child can't even read those with which the game began,
        // the largest ones appear. Perhaps the good eye wasn't covered in the last game.
        if (makeHarder) difficultyMultiplier = MathF.Max(difficultyMultiplier / scaleRatio, MinMultiplier);
        else if (hasAdjusted) difficultyMultiplier = MathF.Min(difficultyMultiplier * scaleRatio, MaxMultiplier);
        else difficultyMultiplier = MaxMultiplier;
        hasAdjusted = true;
        Log.Info($"难度调整：倍数 = {difficultyMultiplier:F2}");

        // The larger of the two sizes, because the child couldn't read the smaller one or hasn't tried it yet.
        Settings.Set(ReachedMultiplierSetting, MathF.Max(previousMultiplier, difficultyMultiplier));
        Settings.Save();
    }

    /// <summary>Shows the next letter, which has the other size and another direction.</summary>
    IEnumerator<Wait> ChangeState()
    {
        isTransitioning = true;
        yield return Wait.Seconds(feedbackDuration);
        Sound.Play(Sounds.Turn);
        flipper.Turn();
        isBigState = !isBigState;
        // One to three quarter turns, so that the next direction always differs.
        var nextDirection = ((int)eCharacter.currentDirection + Random.Range(1, 4)) % 4;
        eCharacter.currentDirection = (Direction)nextDirection;
        yield return this.Animate(eCharacter.Height, CalculateECharSize(), transitionDuration, height => eCharacter.Height = height)
            .Ease(EaseOutCubic);
        face.IsSorry = false;
        isTransitioning = false;
    }

    static float EaseOutCubic(float progress) => 1 - Ease.InCubic(1 - progress);

    /// <summary>Returns the height of the current letter E in millimetres.</summary>
    float CalculateECharSize()
    {
        var vision = isBigState ? bigStateVision : smallStateVision;
        return HeightForNormalVision / vision * difficultyMultiplier;
    }
}
