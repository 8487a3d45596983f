using Whale.Vision.Optotypes;

namespace Whale.Vision.GaborTraining;

/// <summary>
/// Finds the smallest E whose open side the child recognises from two metres. Two right answers out of three lead to the next smaller size.
/// </summary>
public sealed class zyzzVisionTest : Component
{
    const int QUESTIONS_PER_LEVEL = 3;
    const int AnswersToPass = 2;

    static readonly (float Acuity, float HeightMM)[] visionLevels =
        [(0.1f, 29), (0.2f, 14.5f), (0.3f, 9.7f), (0.5f, 5.8f), (0.8f, 3.6f), (1, 2.9f), (1.2f, 2.4f), (1.5f, 1.9f)];

    int currentLevelIndex, currentQuestionInLevel, correctAnswersInLevel;
    bool hasAnsweredCurrentQuestion;

    /// <summary>The open side of an E.</summary>
    public enum EDirection { Up, Down, Left, Right }

    public EDirection currentEDirection { get; private set; }

    /// <summary>Visual acuity measured by the last test.</summary>
    public float testedVisionValue { get; private set; } = visionLevels[0].Acuity;

    public void StartTest()
    {
        CancelCalls();
        (currentLevelIndex, currentQuestionInLevel, correctAnswersInLevel) = (0, 0, 0);
        ShowNextQuestion();
    }

    void ShowNextQuestion()
    {
        var (acuity, height) = visionLevels[currentLevelIndex];
        hasAnsweredCurrentQuestion = false;
        currentEDirection = (EDirection)Random.Range(0, 4);
        if (World.Find<zyzzUIManager>() is not { } screens) return;
        screens.DisplayEOptotype(currentEDirection, height);
        screens.UpdateVisionTestInfo(acuity, currentQuestionInLevel + 1, QUESTIONS_PER_LEVEL);
    }

    public void AnswerDirection(EDirection direction)
    {
        if (hasAnsweredCurrentQuestion) return;
        hasAnsweredCurrentQuestion = true;
        var isCorrect = direction == currentEDirection;
        if (isCorrect) correctAnswersInLevel++;
        World.Find<zyzzUIManager>()?.ShowAnswerFeedback(isCorrect);
        if (++currentQuestionInLevel < QUESTIONS_PER_LEVEL) After(0.5f, ShowNextQuestion);
        else EvaluateCurrentLevel();
    }

    void EvaluateCurrentLevel()
    {
        var isPassed = correctAnswersInLevel >= AnswersToPass;
        testedVisionValue = visionLevels[isPassed ? currentLevelIndex : Math.Max(0, currentLevelIndex - 1)].Acuity;
        if (!isPassed || ++currentLevelIndex == visionLevels.Length || IsTooFine(visionLevels[currentLevelIndex].HeightMM))
        {
            World.Find<zyzzUIManager>()?.ShowDifficultySelection(testedVisionValue, isFinest: isPassed && currentLevelIndex < visionLevels.Length);
            return;
        }
        (currentQuestionInLevel, correctAnswersInLevel) = (0, 0);
        After(1, ShowNextQuestion);
    }

    /// <summary>Returns whether the strokes of an E would be thinner than a pixel.</summary>
    bool IsTooFine(float heightMM) => heightMM / TumblingE.Squares < Ruler.PixelWidth;
}
