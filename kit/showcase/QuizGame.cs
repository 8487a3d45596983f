namespace Whale.Kit.Showcase;

public sealed class QuizGame : Component
{
    const float Seconds = 30;
    const int Most = 7;

    static readonly string[] Kinds = ["rabbit-face", "panda", "tiger-face", "hatching-chick", "octopus"];

    public Node startPanel, gamePanel, overPanel, animals;
    public Button startButton, againButton;
    public Button[] answers = [];
    public Label scoreText, resultText;
    public Bar timeBar;

    int score;
    int rightAnswer;
    float timeLeft;

    protected override void OnStart()
    {
        startButton.OnClick(Begin);
        againButton.OnClick(Begin);
        for (var i = 0; i < answers.Length; i++)
        {
            var number = i;
            answers[i].OnClick(() => Answer(number));
        }
    }

    protected override void OnUpdate()
    {
        if (timeLeft <= 0) return;
        timeLeft -= Time.Delta;
        timeBar.Share = timeLeft / Seconds;
        if (timeLeft <= 0) End();
    }

    void Begin()
    {
        (score, timeLeft) = (0, Seconds);
        scoreText.SetText("0");
        gamePanel.Open(back: Stop);
        Ask();
    }

    void Stop()
    {
        timeLeft = 0;
        startPanel.Open();
    }

    void Ask()
    {
        foreach (var old in animals.Children) old.Destroy();
        var count = Random.Range(1, Most + 1);
        var kind = Art.Icon(Random.Pick(Kinds));
        for (var i = 0; i < count; i++) animals.Put(Picture(kind, 200));

        var first = Random.Range(Math.Max(1, count - answers.Length + 1), count + 1);
        for (var i = 0; i < answers.Length; i++) answers[i].SetText($"{first + i}");
        rightAnswer = count - first;
    }

    void Answer(int number)
    {
        if (timeLeft <= 0) return;
        if (number != rightAnswer)
        {
            Sound.Play(Sounds.Wrong);
            answers[number].Shake(20);
            return;
        }
        score++;
        Sound.Play(Sounds.Right);
        answers[number].Burst();
        answers[number].Say("+1");
        scoreText.SetText($"{score}");
        Ask();
    }

    void End()
    {
        Sound.Play(Sounds.Win);
        if (score > 0) Celebrate();
        resultText.SetText($"你数对了 {score} 次！");
        overPanel.Open(back: Stop);
    }
}
