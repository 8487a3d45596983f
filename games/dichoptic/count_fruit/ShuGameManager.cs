namespace Whale.Dichoptic.CountFruit;

/// <summary>Asks one question after the other: so many apples, and four numbers to choose from.</summary>
public sealed class ShuGameManager : Component
{
    const int minFruitCount = 1;
    const int maxFruitCount = 10;

    /// <summary>Seconds from the answer to the next question, or to the next try.</summary>
    const float ResultTime = 1;

    public Node fruitSpawnArea;
    public ShuAnswerButton[] answerButtons = [];
    public Label question;
    public Flowers flowers;
    public Picture successImage, failImage;

    int currentCorrectAnswer;

    protected override void OnStart()
    {
        foreach (var button in answerButtons) button.button.OnClick(() => OnAnswerButtonClicked(button));
    }

    public void StartNewRound()
    {
        CleanupOnExit();
        currentCorrectAnswer = Random.Range(minFruitCount, maxFruitCount + 1);
        foreach (var place in FruitLayout.Of(currentCorrectAnswer)) fruitSpawnArea.Put(Picture(Props.Apples[0], ShuFruit.Size).At(place.X, place.Y)).With(new ShuFruit());

        var others = Enumerable.Range(minFruitCount, maxFruitCount).Where(number => number != currentCorrectAnswer).ToArray();
        Random.Shuffle(others);
        int[] answers = [currentCorrectAnswer, .. others.Take(answerButtons.Length - 1)];
        Random.Shuffle(answers);
        for (var i = 0; i < answers.Length; i++) answerButtons[i].Show(answers[i]);
        ShowSign(question);
    }

    public void CleanupOnExit()
    {
        CancelAll();
        foreach (var fruit in fruitSpawnArea.Children) fruit.Destroy();
    }

    void OnAnswerButtonClicked(ShuAnswerButton answer)
    {
        if (successImage.Node.IsActive) return;
        answer.PlayScaleEffect();
        CancelAll();
        if (answer.Number == currentCorrectAnswer)
        {
            Sound.Play(Sounds.Right);
            ShowSign(successImage);
            flowers.OpenNext();
            answer.Burst();
            foreach (var fruit in fruitSpawnArea.Children) fruit.Get<ShuFruit>()!.Fall();
            After(ResultTime, StartNewRound);
        }
        else
        {
            Sound.Play(Sounds.Wrong);
            ShowSign(failImage);
            After(ResultTime, () => ShowSign(question));
        }
    }

    void ShowSign(Component sign)
    {
        sign.Node.ShowInsteadOf(question.Node, successImage.Node, failImage.Node);
        sign.Pop();
    }
}
