namespace Whale.Kit.Showcase;

public sealed class QuizGame : Game
{
    const int MaxAnimals = 7;
    const float RoundSeconds = 30;

    static readonly string[] AnimalKinds = ["rabbit-face", "panda", "tiger-face", "hatching-chick", "octopus"];

    /// <summary>The page that appears when the round is over.</summary>
    public Node overPanel;

    public Node animals;
    public Button[] answers = [];
    public Label scoreText, resultText;
    public RoundClock clock;

    int score;

    /// <summary>Index of the right button in <see cref="answers"/>.</summary>
    int rightAnswer;

    protected override void OnCreate()
    {
        for (var i = 0; i < answers.Length; i++)
        {
            var answer = i;
            answers[i].OnClick(() => Answer(answer));
        }
    }

    protected override void Begin()
    {
        ShowScore(0);
        clock.Begin(RoundSeconds, ShowResult);
        Ask();
    }

    void Ask()
    {
        foreach (var oldAnimal in animals.Children) oldAnimal.Destroy();
        var animalCount = Random.Range(1, MaxAnimals + 1);
        var kind = Art.Emoji(Random.Pick(AnimalKinds));
        for (var i = 0; i < animalCount; i++) animals.AddElement(Picture(kind, 200));

        // The buttons show consecutive numbers, and the right one can be any of them. The first number is lowest if the last button is
        // right.
        var lowestFirstNumber = Math.Max(1, animalCount - (answers.Length - 1));
        var firstNumber = Random.Range(lowestFirstNumber, animalCount + 1);
        for (var i = 0; i < answers.Length; i++) answers[i].SetText($"{firstNumber + i}");
        rightAnswer = animalCount - firstNumber;
    }

    void Answer(int answer)
    {
        if (!IsPlaying) return;
        if (answer != rightAnswer)
        {
            answers[answer].MarkWrong();
            return;
        }

        answers[answer].MarkCorrect();
        ShowScore(score + 1);
        Ask();
    }

    void ShowScore(int newScore)
    {
        score = newScore;
        scoreText.Text = $"{score}";
    }

    void ShowResult()
    {
        resultText.Text = $"你数对了 {score} 次！";
        Win(overPanel, after: 0);
    }
}
