namespace Whale.PlacementPuzzles.Seesaw;

/// <summary>
/// Puts two kinds of animals on the seesaw, always in different numbers. The child has to tap the kind with more animals.
/// </summary>
public sealed class KsGameManager : Game
{
    /// <summary>Number of animals in the lower row. Further animals form rows above it, on the heads of the others.</summary>
    const int AnimalsInFirstRow = 3;

    const float RowHeight = 0.8f;

    /// <summary>Vertical distance from a platform to the middle of an animal in the lower row.</summary>
    const float AnimalMiddleY = 0.5f;

    /// <summary>Minimum seconds from an answer to the next question.</summary>
    const float SecondsAfterAnswer = 2;

    /// <summary>Seconds to the next question after the child has corrected a wrong answer.</summary>
    const float SecondsAfterCorrection = 1;

    public int maxAnimalsPerSide = 4;

    /// <summary>Distance between neighbouring animals, in world units. Above 1, three animals don't fit on their side of the beam.</summary>
    public float animalsSpacing = 0.8f;

    public KsUIManager uiManager;
    public KsSeeSawController seeSawController;
    public Template[] animalPrefabs = [];
    public Flowers flowers;

    /// <summary>Whether the child can answer now.</summary>
    bool isGameActive;

    int leftAnimalIndex, rightAnimalIndex;
    int leftAnimalCount, rightAnimalCount;

    /// <summary>Button that the child should have tapped. The guide hand points to this button.</summary>
    Button? missedButton;

    bool HasMoreOnLeft => leftAnimalCount > rightAnimalCount;

    protected override void OnCreate()
    {
        uiManager.leftAnimalButton.OnClick(() => CheckPlayerChoice(leftAnimalIndex));
        uiManager.rightAnimalButton.OnClick(() => CheckPlayerChoice(rightAnimalIndex));
    }

    protected override void ResetRound()
    {
        ExitScene();
        uiManager.Clear();
        seeSawController.Node.Hide();
    }

    protected override void Begin()
    {
        seeSawController.Node.Show();
        StartNewRound();
    }

    /// <summary>After a wrong answer, the guide hand points to the right one at once, until the next question comes.</summary>
    protected override void OnUpdate()
    {
        if (missedButton) ShowGuideHand(missedButton);
    }

    /// <summary>Removes the animals and asks the next question.</summary>
    void StartNewRound()
    {
        ExitScene();
        // The child may still be correcting the previous answer. The next animals appear in half a second, so nobody can have counted them
        // before the end of this time.
        ExpectLateTaps(SlowestReaction);
        Run(Turn());
    }

    /// <summary>
    /// Asks a question: shows two kinds of animals on the buttons, then puts the animals on the seesaw, and finally tilts the seesaw.
    /// </summary>
    IEnumerator<Wait> Turn()
    {
        (leftAnimalIndex, rightAnimalIndex) = TwoDifferentNumbers(0, animalPrefabs.Length - 1);
        uiManager.UpdateAnimalIcons(leftAnimalIndex, rightAnimalIndex);
        yield return Wait.Seconds(0.5f);
        (leftAnimalCount, rightAnimalCount) = TwoDifferentNumbers(1, maxAnimalsPerSide);
        AddAnimals(leftAnimalIndex, leftAnimalCount, seeSawController.leftPlatform, direction: -1);
        AddAnimals(rightAnimalIndex, rightAnimalCount, seeSawController.rightPlatform, direction: 1);
        Sound.Play(Sounds.Pop);
        isGameActive = true;
        yield return Wait.Seconds(0.3f);
        // The side with more animals goes down. If this is the left one, the beam turns counter-clockwise.
        var rotationDirection = HasMoreOnLeft ? 1 : -1;
        seeSawController.TiltSeeSaw(rotationDirection);
    }

    /// <summary>Returns two different random numbers between <paramref name="least"/> and <paramref name="most"/>, inclusive.</summary>
    (int, int) TwoDifferentNumbers(int least, int most)
    {
        var first = Random.Range(least, most + 1);
        // The second number is chosen from the remaining ones, which are one fewer.
        var second = Random.Range(least, most);
        if (second >= first) second++;
        return (first, second);
    }

    /// <param name="direction">Side on which the next animal sits: -1 for left, 1 for right.</param>
    void AddAnimals(int kind, int count, Node platform, int direction)
    {
        var button = direction < 0 ? uiManager.leftAnimalButton : uiManager.rightAnimalButton;
        for (var i = 0; i < count; i++)
        {
            var row = i / AnimalsInFirstRow;
            var column = i % AnimalsInFirstRow;
            // An animal in the upper row stands between two others.
            var x = (column + row * 0.5f) * animalsSpacing * direction;
            var y = row * RowHeight + AnimalMiddleY;
            var animal = animalPrefabs[kind].Instantiate(platform, new(x, y, 0));
            animal.Get<KsAnimalController>()!.button = button;
        }
    }

    /// <summary>Handles a tap on a button. It is an answer, or the correction of a wrong answer, or it has no effect.</summary>
    void CheckPlayerChoice(int chosenAnimalIndex)
    {
        if (IsTapLate) return;
        var isLeftChosen = chosenAnimalIndex == leftAnimalIndex;
        var chosenButton = isLeftChosen ? uiManager.leftAnimalButton : uiManager.rightAnimalButton;
        if (isGameActive) Judge(chosenButton);
        else if (chosenButton == missedButton) ConfirmCorrection(chosenButton);
    }

    void Judge(Button chosenButton)
    {
        isGameActive = false;
        var correctButton = HasMoreOnLeft ? uiManager.leftAnimalButton : uiManager.rightAnimalButton;
        var isCorrect = chosenButton == correctButton;
        uiManager.ShowResult(chosenButton, isCorrect);
        if (isCorrect)
        {
            flowers.OpenNext();
        }
        else
        {
            flowers.CloseLast();
            missedButton = correctButton;
        }
        var secondsToNextQuestion = MathF.Max(SecondsAfterAnswer, uiManager.SecondsToEndOfResult);
        After(secondsToNextQuestion, StartNewRound);
    }

    /// <summary>Confirms the right answer after a wrong one. The child gets no flower for it.</summary>
    void ConfirmCorrection(Button chosenButton)
    {
        missedButton = null;
        uiManager.Clear();
        chosenButton.MarkCorrect();
        Cancel(StartNewRound);
        After(SecondsAfterCorrection, StartNewRound);
    }

    /// <summary>Ends the current question and removes the animals from the seesaw.</summary>
    void ExitScene()
    {
        isGameActive = false;
        missedButton = null;
        StopCoroutines();
        seeSawController.ResetSeeSaw();
    }
}
