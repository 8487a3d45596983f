namespace Whale.Vision.GaborTraining;

/// <summary>Asks the child which of three groups of Gabor patches is aligned worst.</summary>
public sealed class zyzzTrainingLevel : Component
{
    const float PauseAfterAnswer = 1;

    public zyzzGaborPair[] gaborPairs = [];

    Difficulty currentDifficulty;
    float gaborDiameterMM;
    int correctPairIndex, totalQuestions, correctAnswers;

    public enum Difficulty { Easy, Medium, Hard }

    /// <summary>Resets the score, and asks the first question.</summary>
    public void Initialize(Difficulty difficulty, float diameterMM)
    {
        (currentDifficulty, gaborDiameterMM, totalQuestions, correctAnswers) = (difficulty, diameterMM, 0, 0);
        GenerateNewQuestion();
    }

    public void GenerateNewQuestion()
    {
        Cancel(GenerateNewQuestion);
        // Offset and noise of each answer, in patch diameters. The child has to find the most misaligned answer, which is listed first.
        (float Offset, float Noise)[] questions = currentDifficulty switch
        {
            Difficulty.Easy => [(0.4f, 0), (0, 0), (0, 0)],
            Difficulty.Medium => [(0.6f, 0), (0.35f, 0), (0.15f, 0)],
            _ => [(0, 0.4f), (0, 0.1f), (0, 0.1f)],
        };
        var right = questions[0];
        Random.Shuffle(questions);
        correctPairIndex = Array.IndexOf(questions, right);
        for (var i = 0; i < gaborPairs.Length; i++)
        {
            gaborPairs[i].ResetHighlight();
            gaborPairs[i].Initialize(i, gaborDiameterMM, questions[i].Offset * gaborDiameterMM);
            gaborPairs[i].ApplyRandomNoise(questions[i].Noise * gaborDiameterMM);
        }
        ShowStats();
    }

    public void OnPairSelected(int selectedIndex)
    {
        if (IsScheduled(GenerateNewQuestion)) return;
        var isCorrect = selectedIndex == correctPairIndex;
        totalQuestions++;
        if (isCorrect) correctAnswers++;
        gaborPairs[selectedIndex].SetHighlight(isCorrect);
        if (!isCorrect) gaborPairs[correctPairIndex].SetHighlight(true);
        World.Find<zyzzUIManager>()?.ShowTrainingFeedback(isCorrect);
        if (isCorrect) World.Find<zyzzAudioFeedback>()?.PlayCorrectSound();
        else World.Find<zyzzAudioFeedback>()?.PlayIncorrectSound();
        ShowStats();
        After(PauseAfterAnswer, GenerateNewQuestion);
    }

    void ShowStats()
    {
        var accuracy = totalQuestions == 0 ? 0 : 100f * correctAnswers / totalQuestions;
        World.Find<zyzzUIManager>()?.UpdateTrainingStats(currentDifficulty, totalQuestions, accuracy);
    }
}
