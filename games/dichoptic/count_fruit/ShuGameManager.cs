namespace Whale.Dichoptic.CountFruit;

/// <summary>Repeatedly asks how many apples there are, and offers four numbers as answers.</summary>
public sealed class ShuGameManager : Game
{
    /// <summary>
    /// Seconds for which a picture shows whether the answer was right. After a right answer, the next question follows.
    /// </summary>
    const float ResultSeconds = 1;

    // Smallest and largest number of apples. There is always at least one, and the tree has room for 20.
    public int minFruitCount = 1;
    public int maxFruitCount = 10;

    /// <summary>Half the width of the rows in which more than ten apples hang. Below 184, the apples overlap.</summary>
    public float fruitSpawnRadius = 200;

    /// <summary>
    /// Despite the name, the seconds until an apple switches between its dark and its bright picture. With less than 0.3, the tree flashes so
    /// much that it can trigger a seizure.
    /// </summary>
    public float switchSpeed = 1;

    public Node fruitSpawnArea;
    public ShuAnswerButton[] answerButtons = [];
    public Label question;

    /// <summary>A flower opens for each question that the child answers without a mistake.</summary>
    public Flowers flowers;

    public Picture successImage, failImage;

    /// <summary>Number of apples on the tree.</summary>
    int currentCorrectAnswer;

    /// <summary>The button with the right number.</summary>
    Button? rightButton;

    /// <summary>Whether the child has given a wrong answer to this question.</summary>
    bool hasErred;

    protected override void OnCreate()
    {
        foreach (var answer in answerButtons) answer.button.OnClick(() => OnAnswerButtonClicked(answer));
    }

    protected override void ResetRound()
    {
        flowers.CloseAll();
        Clear();
    }

    protected override void Begin() => Ask();

    /// <summary>
    /// Lets the guide hand show the answer, but only after a long time, so that it doesn't disturb children who count slowly.
    /// </summary>
    protected override void OnUpdate()
    {
        if (rightButton) ShowGuideHand(rightButton, idleSeconds: 20);
    }

    /// <summary>Removes all apples.</summary>
    void Clear()
    {
        foreach (var fruit in fruitSpawnArea.Children) fruit.Destroy();
    }

    void Ask()
    {
        Clear();
        ExpectLateTaps();
        hasErred = false;
        currentCorrectAnswer = Random.Range(minFruitCount, maxFruitCount + 1);
        foreach (var position in FruitLayout.Of(currentCorrectAnswer, fruitSpawnRadius))
        {
            var fruit = Picture(Props.Apples[0], ShuFruit.Size).At(position.X, position.Y);
            fruitSpawnArea.AddElement(fruit).With(new ShuFruit { switchSpeed = switchSpeed });
        }

        var numbers = ChooseNumbers();
        for (var i = 0; i < numbers.Length; i++) answerButtons[i].Show(numbers[i]);
        rightButton = answerButtons.First(answer => answer.Number == currentCorrectAnswer).button;
        ShowQuestion();
    }

    /// <summary>Returns the right number and three wrong ones in random order.</summary>
    int[] ChooseNumbers()
    {
        // If there are never more than two apples, for example, some of the wrong numbers are larger.
        var possibleAnswers = maxFruitCount - minFruitCount + 1;
        var allNumbers = Enumerable.Range(minFruitCount, count: Math.Max(possibleAnswers, answerButtons.Length));
        var wrongNumbers = allNumbers.Where(number => number != currentCorrectAnswer).ToArray();
        Random.Shuffle(wrongNumbers);
        int[] numbers = [currentCorrectAnswer, .. wrongNumbers.Take(answerButtons.Length - 1)];
        Random.Shuffle(numbers);
        return numbers;
    }

    void OnAnswerButtonClicked(ShuAnswerButton answer)
    {
        // After a right answer, taps are ignored until the next question.
        var isAnswered = successImage.Node.IsActive;
        if (isAnswered || IsTapLate) return;

        // An earlier wrong answer may have scheduled the question to return, which would hide the face for this answer.
        Cancel(ShowQuestion);
        if (answer.Number == currentCorrectAnswer)
        {
            ShowSign(successImage);
            if (!hasErred) flowers.OpenNext();
            answer.MarkCorrect();
            foreach (var fruit in fruitSpawnArea.Children) fruit.Get<ShuFruit>()!.Fall();
            After(ResultSeconds, Ask);
        }
        else
        {
            answer.MarkWrong();
            ShowSign(failImage);
            hasErred = true;
            After(ResultSeconds, ShowQuestion);
        }
    }

    void ShowQuestion() => ShowSign(question);

    /// <summary>Shows the question or one of the two faces, and hides the others.</summary>
    void ShowSign(Component sign)
    {
        sign.Node.ShowInsteadOf(question.Node, successImage.Node, failImage.Node);
        sign.PunchScale();
    }
}
