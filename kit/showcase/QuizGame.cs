namespace Whale.Kit.Showcase;

public sealed class QuizGame : Game
{
    const int Most = 7;

    static readonly string[] Kinds = ["rabbit-face", "panda", "tiger-face", "hatching-chick", "octopus"];

    public Node overPanel, animals;
    public Button[] answers = [];
    public Label scoreText, resultText;
    public RoundTimer clock;

    int score;
    int rightAnswer;

    protected override void OnCreate()
    {
        for (var i = 0; i < answers.Length; i++)
        {
            var number = i;
            answers[i].OnClick(() => Answer(number));
        }
    }

    protected override void Begin()
    {
        scoreText.Text = $"{score = 0}";
        clock.Begin(30, End);
        Ask();
    }

    void Ask()
    {
        foreach (var old in animals.Children) old.Destroy();
        var count = Random.Range(1, Most + 1);
        var kind = Art.Emoji(Random.Pick(Kinds));
        for (var i = 0; i < count; i++) animals.AddElement(Picture(kind, 200));

        var first = Random.Range(Math.Max(1, count - answers.Length + 1), count + 1);
        for (var i = 0; i < answers.Length; i++) answers[i].SetText($"{first + i}");
        rightAnswer = count - first;
    }

    void Answer(int number)
    {
        if (!IsPlaying) return;
        if (number != rightAnswer)
        {
            answers[number].MarkWrong();
            return;
        }
        answers[number].MarkCorrect();
        scoreText.Text = $"{++score}";
        Ask();
    }

    void End()
    {
        resultText.Text = $"你数对了 {score} 次！";
        Win(overPanel, after: 0);
    }
}
