namespace Whale.PlacementPuzzles.CountingHouse;

/// <summary>Runs the levels. A house hides some people, others come and go, and the child says how many are inside.</summary>
public sealed class Y_GameManager : Game
{
    /// <summary>Maximum number of people at the start of a level.</summary>
    const int MaxFirstPeople = 5;

    /// <summary>Maximum number of people who come or go together.</summary>
    const int MaxGroupSize = 3;

    /// <summary>Seconds for which the answers stay visible after a wrong one.</summary>
    const float SecondsToSeeMistake = 0.9f;

    /// <summary>Seconds per person when the people in the house are counted after an answer.</summary>
    const float SecondsPerPerson = 0.25f;

    /// <summary>Seconds between the end of counting and the result page.</summary>
    const float SecondsToResult = 0.7f;

    /// <summary>The child can count the people for this many seconds before the house hides them.</summary>
    public int countdownTime = 5;

    /// <summary>Seconds for which the result page is shown after a right answer. The next level then begins.</summary>
    public float victoryDisplayTime = 1.5f;

    public Y_LevelManager levelManager = new();
    public Y_UIManager uiManager;
    public Y_CharacterController characterController;
    public Node victoryPanel, gameOverPanel;
    public Label resultText;

    int currentLevel = 1;

    /// <summary>Whether the child can answer now.</summary>
    bool isQuestionOpen;

    /// <summary>Button with the right answer to the latest question.</summary>
    Node rightAnswer = null!;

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
        isQuestionOpen = false;
    }

    protected override void Begin()
    {
        uiManager.levelText.Text = $"关卡: {currentLevel}";
        Run(Level());
    }

    IEnumerator<Wait> Level()
    {
        var firstPeopleCount = Random.Range(1, MaxFirstPeople + 1);
        characterController.SpawnInitialCharacters(firstPeopleCount, currentLevel);
        for (var secondsLeft = countdownTime; secondsLeft > 0; secondsLeft--)
        {
            uiManager.ShowCountdown(secondsLeft, totalSeconds: countdownTime);
            Sound.Play(Sounds.Tick);
            yield return Wait.Seconds(1);
        }
        uiManager.countdown.Node.Hide();
        Sound.Play(Sounds.Place);
        yield return Wait.For(characterController.ShowHouse());

        var (groupsIn, groupsOut) = levelManager.GetCurrentLevelMoves(currentLevel);
        for (var i = 0; i < groupsIn; i++)
        {
            Sound.Play(Sounds.Jump);
            var groupSize = Random.Range(1, MaxGroupSize + 1);
            yield return Wait.For(characterController.MoveCharactersIn(groupSize));
        }
        for (var i = 0; i < groupsOut; i++)
        {
            if (characterController.peopleCount == 0) break;
            Sound.Play(Sounds.Jump);
            var groupSize = Random.Range(1, Math.Min(MaxGroupSize, characterController.peopleCount) + 1);
            yield return Wait.For(characterController.MoveCharactersOut(groupSize));
        }
        yield return Wait.For(characterController.WaitForPeople());

        uiManager.ShowAnswerOptions(AnswerOptions(), CheckAnswer);
        // The node of a button is named after its text.
        rightAnswer = uiManager.answerOptionsContainer.FindChild($"{characterController.peopleCount}")!;
        isQuestionOpen = true;
        // Many children touch the garden while they count, and the buttons appear under their finger.
        ExpectLateTaps(UsualReaction);
    }

    /// <summary>Lets the guide hand point to the right answer, but only after 20 seconds, because some children count slowly.</summary>
    protected override void OnUpdate()
    {
        if (isQuestionOpen) ShowGuideHand(rightAnswer, idleSeconds: 20);
    }

    /// <summary>Returns the right number and others close to it, in random order.</summary>
    List<int> AnswerOptions()
    {
        var correctAnswer = characterController.peopleCount;
        // Wrong answers differ by at most 2, so there are only two of them for an empty house: 1 and 2.
        var optionCount = correctAnswer == 0 ? 3 : 4;
        List<int> options = [correctAnswer];
        while (options.Count < optionCount)
        {
            var option = correctAnswer + Random.Range(-2, 3);
            if (option >= 0 && !options.Contains(option)) options.Add(option);
        }
        Random.Shuffle(options);
        return options;
    }

    void CheckAnswer(Button chosen, int selectedAnswer)
    {
        if (!isQuestionOpen || IsTapLate) return;
        isQuestionOpen = false;
        if (selectedAnswer == characterController.peopleCount)
        {
            uiManager.question.Hide();
            Run(ConfirmAnswer());
            return;
        }
        chosen.MarkWrong();
        Run(ShowCorrectAnswer());
    }

    IEnumerator<Wait> ConfirmAnswer()
    {
        yield return Wait.For(characterController.OpenHouse(SecondsPerPerson));
        // Waits here and not in Win(), so that the tune and the confetti also come after the pause.
        yield return Wait.Seconds(SecondsToResult);
        currentLevel++;
        Win(victoryPanel, after: 0);
        After(victoryDisplayTime, Play);
    }

    IEnumerator<Wait> ShowCorrectAnswer()
    {
        yield return Wait.Seconds(SecondsToSeeMistake);
        uiManager.question.Hide();
        yield return Wait.For(characterController.OpenHouse(SecondsPerPerson));
        resultText.Text = $"很遗憾，答错了\n正确答案是：{characterController.peopleCount}";
        Lose(gameOverPanel, after: SecondsToResult, closeUpOf: characterController.house, closeUpSize: new(1100, 480));
    }
}
