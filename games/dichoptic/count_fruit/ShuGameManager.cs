namespace Whale.Dichoptic.CountFruit;

/// <summary>Repeatedly asks how many apples there are, and offers four numbers as answers.</summary>
public sealed class ShuGameManager : Game
{
    const int minFruitCount = 1;
    const int maxFruitCount = 10;

    /// <summary>
    /// Seconds for which a picture shows whether the answer was right. After a right answer, the next question follows.
    /// </summary>
    const float ResultTime = 1;

    /// <summary>Taps are ignored for this many seconds after a wrong answer, so that guessing isn't faster than counting.</summary>
    const float PenaltyTime = 0.3f;

    public Node fruitSpawnArea;
    public ShuAnswerButton[] answerButtons = [];
    public Label question;
    public Flowers flowers;
    public Picture successImage, failImage;

    int currentCorrectAnswer;
    Button? rightAnswer;
    bool hasErred;

    protected override void OnCreate()
    {
        foreach (var button in answerButtons) button.button.OnClick(() => OnAnswerButtonClicked(button));
    }

    protected override void ResetRound()
    {
        flowers.Close();
        Clear();
    }

    protected override void Begin() => Ask();

    /// <summary>
    /// Lets the guide hand show the answer, but only after a long time, so that it doesn't disturb children who count slowly.
    /// </summary>
    protected override void OnUpdate() => ShowGuideHand(rightAnswer, idleSeconds: 20);

    void Clear()
    {
        foreach (var fruit in fruitSpawnArea.Children) fruit.Destroy();
    }

    void Ask()
    {
        Clear();
        hasErred = false;
        currentCorrectAnswer = Random.Range(minFruitCount, maxFruitCount + 1);
        foreach (var position in FruitLayout.Of(currentCorrectAnswer)) fruitSpawnArea.AddElement(Picture(Props.Apples[0], ShuFruit.Size).At(position.X, position.Y)).With(new ShuFruit());

        var answers = NumbersAround(currentCorrectAnswer);
        Random.Shuffle(answers);
        for (var i = 0; i < answers.Length; i++) answerButtons[i].Show(answers[i]);
        rightAnswer = answerButtons.First(answer => answer.Number == currentCorrectAnswer).button;
        ShowQuestion();
    }

    void ShowQuestion() => ShowSign(question);

    /// <summary>Returns the right number and three wrong ones.</summary>
    int[] NumbersAround(int right)
    {
        var others = Enumerable.Range(minFruitCount, maxFruitCount).Where(number => number != right).ToArray();
        Random.Shuffle(others);
        return [right, .. others.Take(answerButtons.Length - 1)];
    }

    void OnAnswerButtonClicked(ShuAnswerButton answer)
    {
        if (successImage.Node.IsActive) return;
        Cancel(ShowQuestion);
        if (answer.Number == currentCorrectAnswer)
        {
            ShowSign(successImage);
            if (!hasErred) flowers.OpenNext();
            answer.MarkCorrect();
            foreach (var fruit in fruitSpawnArea.Children) fruit.Get<ShuFruit>()!.Fall();
            After(ResultTime, Ask);
        }
        else
        {
            answer.MarkWrong();
            ShowSign(failImage);
            hasErred = true;
            CoolDown(PenaltyTime, answerButtons);
            After(ResultTime, ShowQuestion);
        }
    }

    void ShowSign(Component sign)
    {
        sign.Node.ShowInsteadOf(question.Node, successImage.Node, failImage.Node);
        sign.PunchScale();
    }
}
