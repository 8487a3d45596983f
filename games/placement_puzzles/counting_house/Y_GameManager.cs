namespace Whale.PlacementPuzzles.CountingHouse;

/// <summary>Runs the levels. A house hides some people, others come and go, and the child says how many are inside.</summary>
public sealed class Y_GameManager : Game
{
    const int FirstPeople = 5;

    /// <summary>Maximum number of people who come or go together. The first levels have smaller groups.</summary>
    const int GroupSize = 3;

    /// <summary>Seconds per person when the people in the house are counted after a right answer.</summary>
    const float QuickCount = 0.25f;

    /// <summary>Seconds per person when the people in the house are counted after a wrong answer.</summary>
    const float SlowCount = 1;

    /// <summary>Seconds between the end of counting and the result page: after a right answer, and after a wrong one.</summary>
    const float LastLook = 0.7f, LongLook = 2;

    /// <summary>The child can count the people for this many seconds before the house hides them.</summary>
    const int countdownTime = 5;

    /// <summary>Seconds between a right answer and the next level.</summary>
    const float victoryDisplayTime = 1.5f;

    public Y_UIManager uiManager;
    public Y_CharacterController characterController;
    public Node victoryPanel, gameOverPanel;
    public Label resultText;

    int currentLevel = 1;
    Node? rightAnswer;

    public void RestartGame()
    {
        currentLevel = 1;
        Play();
    }

    protected override void ResetRound()
    {
        characterController.ResetCount();
        uiManager.question.Hide();
        uiManager.countdown.Node.Hide();
    }

    protected override void Begin()
    {
        uiManager.levelText.Text = $"关卡: {currentLevel}";
        Run(Level());
    }

    IEnumerator<Wait> Level()
    {
        characterController.SpawnInitialCharacters(Random.Range(1, FirstPeople + 1), currentLevel);
        for (var left = countdownTime; left > 0; left--)
        {
            uiManager.ShowCountdown(left, of: countdownTime);
            Sound.Play(Sounds.Tick);
            yield return Wait.Seconds(1);
        }
        uiManager.countdown.Node.Hide();
        Sound.Play(Sounds.Place);
        yield return Wait.For(characterController.ShowHouse());

        var (groupsIn, groupsOut) = Y_LevelManager.GetCurrentLevelMoves(currentLevel);
        var mostInGroup = Math.Min(currentLevel, GroupSize);
        for (; groupsIn > 0; groupsIn--)
        {
            Sound.Play(Sounds.Jump);
            yield return Wait.For(characterController.MoveCharactersIn(Random.Range(1, mostInGroup + 1)));
        }
        for (; groupsOut > 0 && characterController.peopleCount > 0; groupsOut--)
        {
            Sound.Play(Sounds.Jump);
            yield return Wait.For(characterController.MoveCharactersOut(Random.Range(1, Math.Min(mostInGroup, characterController.peopleCount) + 1)));
        }
        uiManager.ShowAnswerOptions(AnswerOptions(), CheckAnswer);
        rightAnswer = uiManager.answerOptionsContainer.FindChild($"{characterController.peopleCount}");
    }

    /// <summary>Lets the guide hand point to the right answer, but only after 20 seconds, because some children count slowly.</summary>
    protected override void OnUpdate() => ShowGuideHand(rightAnswer, idleSeconds: 20);

    /// <summary>Returns the right number and others close to it, in random order.</summary>
    List<int> AnswerOptions()
    {
        var correctAnswer = characterController.peopleCount;
        var count = correctAnswer == 0 ? 3 : 4; // for 0 there are only two wrong answers: 1 and 2
        List<int> options = [correctAnswer];
        while (options.Count < count)
        {
            var option = correctAnswer + Random.Range(-2, 3);
            if (option >= 0 && !options.Contains(option)) options.Add(option);
        }
        Random.Shuffle(options);
        return options;
    }

    void CheckAnswer(int selectedAnswer)
    {
        uiManager.question.Hide();
        Run(Answer(isRight: selectedAnswer == characterController.peopleCount));
    }

    IEnumerator<Wait> Answer(bool isRight)
    {
        yield return Wait.For(characterController.OpenHouse(isRight ? QuickCount : SlowCount));
        if (isRight)
        {
            yield return Wait.Seconds(LastLook);
            currentLevel++;
            Win(victoryPanel, after: 0);
            After(victoryDisplayTime, Play);
        }
        else
        {
            resultText.Text = $"很遗憾，答错了\n正确答案是：{characterController.peopleCount}";
            LoseUnlessRecord(gameOverPanel, after: LongLook, victim: characterController.house, viewSize: new(1100, 480));
        }
    }
}
