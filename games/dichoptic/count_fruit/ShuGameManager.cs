namespace Whale.Dichoptic.CountFruit;

/// <summary>Asks one question after the other: so many apples, and four numbers to choose from.</summary>
public sealed class ShuGameManager : Game
{
    const int minFruitCount = 1;
    const int maxFruitCount = 10;

    /// <summary>There are at most so many apples at first, and one more after so many right answers.</summary>
    const int FirstMost = 3, AnswersForMore = 2;

    /// <summary>From so many right answers on, all numbers to choose from are near the right one.</summary>
    const int AnswersForNear = 12;

    /// <summary>From so many on, the apples hang anywhere, and no longer as on dice.</summary>
    const int AnswersForDisorder = 20;

    /// <summary>Seconds from the right answer to the next question, and from a wrong one to the next try: to guess costs more than to count.</summary>
    const float ResultTime = 1, PenaltyTime = 1;

    static readonly Rect Branches = new(new(-230, -130), new(230, 150));

    public Node fruitSpawnArea;
    public ShuAnswerButton[] answerButtons = [];
    public Label question;
    public Flowers flowers;
    public Picture successImage, failImage;

    int currentCorrectAnswer, rightAnswers;
    bool hasErred;

    protected override void OnCreate()
    {
        foreach (var button in answerButtons) button.button.OnClick(() => OnAnswerButtonClicked(button));
    }

    protected override void Prepare()
    {
        rightAnswers = 0;
        flowers.Close();
        Clear();
    }

    protected override void Begin() => Ask();

    void Clear()
    {
        foreach (var fruit in fruitSpawnArea.Children) fruit.Destroy();
    }

    void Ask()
    {
        Clear();
        hasErred = false;
        var most = Math.Min(FirstMost + rightAnswers / AnswersForMore, maxFruitCount);
        currentCorrectAnswer = Random.Range(minFruitCount, most + 1);
        foreach (var place in PlacesFor(currentCorrectAnswer)) fruitSpawnArea.Put(Picture(Props.Apples[0], ShuFruit.Size).At(place.X, place.Y)).With(new ShuFruit());

        var answers = NumbersAround(currentCorrectAnswer);
        Random.Shuffle(answers);
        for (var i = 0; i < answers.Length; i++) answerButtons[i].Show(answers[i]);
        ShowSign(question);
    }

    Vector2[] PlacesFor(int count) =>
        rightAnswers < AnswersForDisorder ? FruitLayout.Of(count) : Random.Scatter(count, Branches, gap: ShuFruit.Size);

    /// <summary>The right number and others, any at first.</summary>
    int[] NumbersAround(int right)
    {
        var others = Enumerable.Range(minFruitCount, maxFruitCount).Where(number => number != right).ToArray();
        Random.Shuffle(others);
        if (rightAnswers >= AnswersForNear) others = [.. others.OrderBy(number => Math.Abs(number - right))];
        return [right, .. others.Take(answerButtons.Length - 1)];
    }

    void OnAnswerButtonClicked(ShuAnswerButton answer)
    {
        if (!question.Node.IsActive) return;
        if (answer.Number == currentCorrectAnswer)
        {
            rightAnswers++;
            ShowSign(successImage);
            if (!hasErred) flowers.OpenNext();
            answer.Accept();
            foreach (var fruit in fruitSpawnArea.Children) fruit.Get<ShuFruit>()!.Fall();
            After(ResultTime, Ask);
        }
        else
        {
            answer.Refuse();
            ShowSign(failImage);
            hasErred = true;
            Rest(PenaltyTime, answerButtons);
            After(PenaltyTime, () => ShowSign(question));
        }
    }

    void ShowSign(Component sign)
    {
        sign.Node.ShowInsteadOf(question.Node, successImage.Node, failImage.Node);
        sign.Pop();
    }
}
