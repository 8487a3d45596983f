using Whale.Vision.Optotypes;

namespace Whale.Vision.GaborTraining;

/// <summary>
/// Finds the smallest E whose open side the child recognises from two metres. Two right answers out of three lead to the next smaller size.
/// </summary>
public sealed class zyzzVisionTest : Component
{
    const int QUESTIONS_PER_LEVEL = 3;
    const int AnswersToPass = 2;

    /// <summary>Height of the E for each visual acuity, from the lowest acuity to the highest.</summary>
    static readonly (float Acuity, float HeightMM)[] visionLevels =
    [
        (0.1f, 29), (0.2f, 14.5f), (0.3f, 9.7f), (0.5f, 5.8f),
        (0.8f, 3.6f), (1, 2.9f), (1.2f, 2.4f), (1.5f, 1.9f),
    ];

    int currentLevelIndex;
    int currentQuestionInLevel;
    int correctAnswersInLevel;
    bool hasAnsweredCurrentQuestion;

    /// <summary>The latest answer, or null before the first one.</summary>
    EDirection? previousAnswer;

    double previousAnswerTime;

    /// <summary>The open side of an E.</summary>
    public enum EDirection { Up, Down, Left, Right }

    public EDirection currentEDirection { get; private set; }

    /// <summary>Visual acuity measured by the last test.</summary>
    public float testedVisionValue { get; private set; } = visionLevels[0].Acuity;

    public void StartTest()
    {
        CancelCalls(); // A test that the child has left may still be about to ask its next question.
        StartLevel(0);
        ShowNextQuestion();
    }

    void StartLevel(int index)
    {
        currentLevelIndex = index;
        currentQuestionInLevel = 0;
        correctAnswersInLevel = 0;
    }

    void ShowNextQuestion()
    {
        hasAnsweredCurrentQuestion = false;
        currentEDirection = (EDirection)Random.Range(0, 4);
        if (World.Find<zyzzUIManager>() is not { } ui) return; // The scene always has one, but the test also works without it.
        var (acuity, height) = visionLevels[currentLevelIndex];
        ui.DisplayEOptotype(currentEDirection, height);
        ui.UpdateVisionTestInfo(acuity, currentQuestionInLevel + 1, QUESTIONS_PER_LEVEL);
    }

    public void AnswerDirection(EDirection direction)
    {
        // Some children tap twice, or until they see an effect. The next letter is already visible by then.
        var isRepeatedTap = direction == previousAnswer && Time.Now - previousAnswerTime < Game.SlowestReaction;
        if (hasAnsweredCurrentQuestion || isRepeatedTap) return;
        hasAnsweredCurrentQuestion = true;
        previousAnswer = direction;
        previousAnswerTime = Time.Now;

        var isCorrect = direction == currentEDirection;
        if (isCorrect) correctAnswersInLevel++;
        World.Find<zyzzUIManager>()?.ShowAnswerFeedback(isCorrect);

        currentQuestionInLevel++;
        if (currentQuestionInLevel < QUESTIONS_PER_LEVEL) After(0.5f, ShowNextQuestion);
        else EvaluateCurrentLevel();
    }

    void EvaluateCurrentLevel()
    {
        var isPassed = correctAnswersInLevel >= AnswersToPass;
        if (!isPassed)
        {
            // A child who fails even the first level gets its acuity, because there is none below.
            var lastPassedIndex = Math.Max(0, currentLevelIndex - 1);
            EndTest(visionLevels[lastPassedIndex].Acuity, isLimitedByDisplay: false);
            return;
        }

        var acuity = visionLevels[currentLevelIndex].Acuity;
        var nextLevelIndex = currentLevelIndex + 1;
        if (nextLevelIndex == visionLevels.Length)
        {
            EndTest(acuity, isLimitedByDisplay: false);
        }
        else if (IsTooFine(visionLevels[nextLevelIndex].HeightMM))
        {
            EndTest(acuity, isLimitedByDisplay: true);
        }
        else
        {
            StartLevel(nextLevelIndex);
            After(1, ShowNextQuestion);
        }
    }

    /// <summary>Returns whether the strokes of an E would be thinner than a pixel.</summary>
    bool IsTooFine(float heightMM) => heightMM / TumblingE.SquaresPerSide < Ruler.PixelWidth;

    /// <param name="isLimitedByDisplay">Whether the test ends only because the display can't show a smaller E.</param>
    void EndTest(float acuity, bool isLimitedByDisplay)
    {
        testedVisionValue = acuity;
        World.Find<zyzzUIManager>()?.ShowDifficultySelection(acuity, isLimitedByDisplay);
    }
}
