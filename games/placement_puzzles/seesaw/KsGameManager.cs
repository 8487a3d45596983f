namespace Whale.PlacementPuzzles.Seesaw;

/// <summary>
/// Puts two kinds of animals on the seesaw, always in different numbers. The child has to tap the kind with more animals.
/// </summary>
public sealed class KsGameManager : Game
{
    const int FrontRow = 3;
    const float RowHeight = 0.8f;

    const int maxAnimalsPerSide = 4;

    /// <summary>Distance between neighbouring animals, in world units.</summary>
    const float animalsSpacing = 0.8f;

    public KsUIManager uiManager;
    public KsSeeSawController seeSawController;
    public Template[] animalPrefabs = [];
    public Flowers flowers;

    /// <summary>Whether the child can answer now.</summary>
    bool isGameActive;

    int leftAnimalIndex, rightAnimalIndex;
    int leftAnimalCount, rightAnimalCount;

    /// <summary>Button that the child should have tapped. The guide hand points to this button.</summary>
    Button? missed;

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

    protected override void OnUpdate() => ShowGuideHand(missed);

    void StartNewRound()
    {
        ExitScene();
        Run(Turn());
    }

    IEnumerator<Wait> Turn()
    {
        (leftAnimalIndex, rightAnimalIndex) = TwoOf(0, animalPrefabs.Length - 1);
        uiManager.UpdateAnimalIcons(leftAnimalIndex, rightAnimalIndex);
        yield return Wait.Seconds(0.5f);
        (leftAnimalCount, rightAnimalCount) = TwoOf(1, maxAnimalsPerSide);
        Seat(leftAnimalIndex, leftAnimalCount, seeSawController.leftPlatform, direction: -1);
        Seat(rightAnimalIndex, rightAnimalCount, seeSawController.rightPlatform, direction: 1);
        Sound.Play(Sounds.Pop);
        isGameActive = true;
        yield return Wait.Seconds(0.3f);
        seeSawController.TiltSeeSaw(HasMoreOnLeft ? 1 : -1);
    }

    /// <summary>Returns two different random numbers between <paramref name="least"/> and <paramref name="most"/>, inclusive.</summary>
    (int, int) TwoOf(int least, int most)
    {
        var (first, second) = (Random.Range(least, most + 1), Random.Range(least, most));
        return (first, second < first ? second : second + 1);
    }

    /// <param name="direction">Side on which the next animal sits: -1 for left, 1 for right.</param>
    void Seat(int kind, int count, Node platform, int direction)
    {
        for (var i = 0; i < count; i++)
        {
            var (row, column) = (i / FrontRow, i % FrontRow);
            animalPrefabs[kind].Instantiate(platform, new((column + row * 0.5f) * animalsSpacing * direction, row * RowHeight + 0.5f, 0));
        }
    }

    void CheckPlayerChoice(int chosenAnimalIndex)
    {
        var (chosen, other) = (uiManager.leftAnimalButton, uiManager.rightAnimalButton);
        if (chosenAnimalIndex == rightAnimalIndex) (chosen, other) = (other, chosen);
        var isRight = HasMoreOnLeft == (chosenAnimalIndex == leftAnimalIndex);
        if (isGameActive) Judge(isRight, chosen, other);
        else if (chosen == missed) Correct(chosen);
    }

    void Judge(bool isRight, Button chosen, Button other)
    {
        isGameActive = false;
        uiManager.ShowResult(chosen, isRight);
        if (isRight) flowers.OpenNext();
        else
        {
            flowers.CloseLast();
            missed = other;
        }
        After(2, StartNewRound);
    }

    /// <summary>Confirms the right answer after a wrong one. The child gets no flower for it.</summary>
    void Correct(Button chosen)
    {
        missed = null;
        uiManager.Clear();
        chosen.MarkCorrect();
        Cancel(StartNewRound);
        After(1, StartNewRound);
    }

    /// <summary>Ends the current question and removes the animals from the seesaw.</summary>
    void ExitScene()
    {
        (isGameActive, missed) = (false, null);
        StopCoroutines();
        seeSawController.ResetSeeSaw();
    }
}
