namespace Whale.Vision.GaborTraining;

/// <summary>Finds the smallest E of which the child sees where it is open. Two of three right answers lead to the next smaller one.</summary>
public sealed class zyzzVisionTest : Component
{
    const int MM_TO_PIXEL = 20;
    const int QUESTIONS_PER_LEVEL = 3;
    const int Enough = 2;

    static readonly (float Acuity, float HeightMM, float StrokeMM)[] visionLevels =
    [
        (0.1f, 29, 5.8f),
        (0.2f, 14.5f, 2.9f),
        (0.3f, 9.7f, 1.9f),
        (0.5f, 5.8f, 1.2f),
        (0.8f, 3.6f, 0.7f),
        (1, 2.9f, 0.58f),
        (1.2f, 2.4f, 0.48f),
        (1.5f, 1.9f, 0.39f),
    ];

    int currentLevelIndex, currentQuestionInLevel, correctAnswersInLevel;
    bool hasAnsweredCurrentQuestion;

    /// <summary>The side on which an E is open.</summary>
    public enum EDirection { Up, Down, Left, Right }

    public EDirection currentEDirection { get; private set; }

    /// <summary>The acuity of the last test.</summary>
    public float testedVisionValue { get; private set; } = visionLevels[0].Acuity;

    public void StartTest()
    {
        CancelAll();
        (currentLevelIndex, currentQuestionInLevel, correctAnswersInLevel) = (0, 0, 0);
        ShowNextQuestion();
    }

    void ShowNextQuestion()
    {
        var (acuity, height, stroke) = visionLevels[currentLevelIndex];
        hasAnsweredCurrentQuestion = false;
        currentEDirection = (EDirection)Random.Range(0, 4);
        if (World.Find<zyzzUIManager>() is not { } screens) return;
        screens.DisplayEOptotype(GenerateEOptotype(height, stroke, currentEDirection));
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
        var isPassed = correctAnswersInLevel >= Enough;
        testedVisionValue = visionLevels[isPassed ? currentLevelIndex : Math.Max(0, currentLevelIndex - 1)].Acuity;
        if (!isPassed || ++currentLevelIndex == visionLevels.Length)
        {
            World.Find<zyzzUIManager>()?.ShowDifficultySelection(testedVisionValue);
            return;
        }
        (currentQuestionInLevel, correctAnswersInLevel) = (0, 0);
        After(1, ShowNextQuestion);
    }

    /// <summary>A picture with a pixel for each point of the screen.</summary>
    public static Art GenerateEOptotype(float heightMM, float strokeWidthMM, EDirection direction)
    {
        var side = (int)MathF.Round(heightMM * MM_TO_PIXEL);
        var stroke = (int)MathF.Round(strokeWidthMM * MM_TO_PIXEL);
        return Art.Formula(side, side, (x, y) => IsInk((int)x, side - 1 - (int)y) ? Color.Black : Color.White);

        bool IsInk(int column, int row)
        {
            var (across, along) = direction is EDirection.Up or EDirection.Down ? (column, row) : (row, column);
            var isTurned = direction is EDirection.Down or EDirection.Left;
            if (isTurned) along = side - 1 - along;
            var isOuter = across < stroke || across >= side - stroke;
            var isMiddle = across >= (side - stroke) / 2 && across < (side + stroke) / 2;
            var reach = isTurned ? side - side * 2 / 5 : side * 3 / 5;
            return along < stroke || isOuter || isMiddle && along < reach;
        }
    }
}
