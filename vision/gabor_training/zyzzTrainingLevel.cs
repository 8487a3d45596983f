namespace Whale.Vision.GaborTraining;

/// <summary>Asks the child which of three groups of Gabor patches is aligned worst.</summary>
public sealed class zyzzTrainingLevel : Component
{
    /// <summary>Seconds between an answer and the next question.</summary>
    const float PauseAfterAnswer = 1;

    public zyzzGaborPair[] gaborPairs = [];

    Difficulty currentDifficulty;
    float gaborDiameterMM;
    int correctPairIndex;
    int totalQuestions;
    int correctAnswers;

    /// <summary>Time at which the current question appeared.</summary>
    double questionTime;

    public enum Difficulty { Easy, Medium, Hard }

    /// <summary>Resets the score, and asks the first question.</summary>
    public void Initialize(Difficulty difficulty, float diameterMM)
    {
        currentDifficulty = difficulty;
        gaborDiameterMM = diameterMM;
        totalQuestions = 0;
        correctAnswers = 0;
        GenerateNewQuestion();
    }

    public void GenerateNewQuestion()
    {
        Cancel(GenerateNewQuestion); // The next question may be scheduled already, but the child can ask for it earlier.
        questionTime = Time.Now;

        // Offset and noise of each answer, in patch diameters. The child has to find the most misaligned answer, which is listed first.
        (float Offset, float Noise)[] misalignments = currentDifficulty switch
        {
            Difficulty.Easy => [(0.4f, 0), (0, 0), (0, 0)],
            Difficulty.Medium => [(0.6f, 0), (0.35f, 0), (0.15f, 0)],
            _ => [(0, 0.4f), (0, 0.1f), (0, 0.1f)],
        };
        var largestMisalignment = misalignments[0];
        Random.Shuffle(misalignments);
        correctPairIndex = Array.IndexOf(misalignments, largestMisalignment);

        for (var i = 0; i < gaborPairs.Length; i++)
        {
            var pair = gaborPairs[i];
            var (offset, noise) = misalignments[i];
            pair.ResetHighlight();
            pair.Initialize(i, gaborDiameterMM, offset * gaborDiameterMM);
            pair.ApplyRandomNoise(noise * gaborDiameterMM);
        }
        ShowStats();
    }

    public void OnPairSelected(int selectedIndex)
    {
        // An answer schedules the next question, so the current one has been answered already.
        var isAnswered = IsScheduled(GenerateNewQuestion);
        // Nobody compares all patches so quickly, so this tap was meant for the previous question or page.
        var isTooEarly = Time.Now - questionTime < Game.UsualReaction;
        if (isAnswered || isTooEarly) return;

        var isCorrect = selectedIndex == correctPairIndex;
        totalQuestions++;
        if (isCorrect) correctAnswers++;
        ShowStats();

        gaborPairs[selectedIndex].SetHighlight(isCorrect);
        if (!isCorrect) gaborPairs[correctPairIndex].SetHighlight(isCorrect: true);
        World.Find<zyzzUIManager>()?.ShowTrainingFeedback(isCorrect);
        if (isCorrect) World.Find<zyzzAudioFeedback>()?.PlayCorrectSound();
        else World.Find<zyzzAudioFeedback>()?.PlayIncorrectSound();
        After(PauseAfterAnswer, GenerateNewQuestion);
    }

    void ShowStats()
    {
        var accuracy = totalQuestions == 0 ? 0 : 100f * correctAnswers / totalQuestions;
        World.Find<zyzzUIManager>()?.UpdateTrainingStats(currentDifficulty, totalQuestions, accuracy);
    }
}
