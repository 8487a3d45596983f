namespace Whale.PlacementPuzzles.Seesaw;

/// <summary>Seats two kinds of animals on the seesaw, never as many on both sides, and judges where the child sees more.</summary>
public sealed class KsGameManager : Component
{
    const int FrontRow = 3;
    const float RowHeight = 0.8f;

    public int maxAnimalsPerSide = 4;

    /// <summary>From one animal to the next, in units of the world.</summary>
    public float animalsSpacing = 0.8f;

    public required KsUIManager uiManager;
    public required KsSeeSawController seeSawController;
    public required Template[] animalPrefabs;

    /// <summary>Whether an answer counts now.</summary>
    bool isGameActive;

    int leftAnimalIndex, rightAnimalIndex;
    int leftAnimalCount, rightAnimalCount;

    bool HasMoreOnLeft => leftAnimalCount > rightAnimalCount;

    protected override void OnStart()
    {
        uiManager.startButton.OnClick(StartGame);
        uiManager.leftAnimalButton.OnClick(() => CheckPlayerChoice(leftAnimalIndex));
        uiManager.rightAnimalButton.OnClick(() => CheckPlayerChoice(rightAnimalIndex));
        uiManager.ShowStartPanel();
    }

    public void StartGame()
    {
        uiManager.ShowGamePanel();
        StartNewRound();
    }

    void StartNewRound()
    {
        ExitScene();
        Run(Turn());
    }

    IEnumerator<Wait> Turn()
    {
        yield return Wait.Seconds(0.5f);
        (leftAnimalIndex, rightAnimalIndex) = TwoOf(0, animalPrefabs.Length - 1);
        (leftAnimalCount, rightAnimalCount) = TwoOf(1, maxAnimalsPerSide);
        uiManager.UpdateAnimalIcons(leftAnimalIndex, rightAnimalIndex);
        Seat(leftAnimalIndex, leftAnimalCount, seeSawController.leftPlatform, way: -1);
        Seat(rightAnimalIndex, rightAnimalCount, seeSawController.rightPlatform, way: 1);
        Sound.Play(Sounds.Pop);
        isGameActive = true;
        yield return Wait.Seconds(0.3f);
        seeSawController.TiltSeeSaw(HasMoreOnLeft ? 1 : -1);
    }

    /// <summary>Two different numbers from the least to the most.</summary>
    (int, int) TwoOf(int least, int most)
    {
        var (first, second) = (Random.Range(least, most + 1), Random.Range(least, most));
        return (first, second < first ? second : second + 1);
    }

    /// <param name="way">Where the row grows: -1 to the left, 1 to the right. Who finds no room in it stands on the others.</param>
    void Seat(int kind, int count, Node platform, int way)
    {
        for (var i = 0; i < count; i++)
        {
            var (x, y) = i < FrontRow ? (i, 0) : (i - FrontRow + 0.5f, RowHeight);
            animalPrefabs[kind].Make(platform, new(x * animalsSpacing * way, y + 0.5f, 0));
        }
    }

    void CheckPlayerChoice(int chosenAnimalIndex)
    {
        if (!isGameActive) return;
        isGameActive = false;
        var isRight = HasMoreOnLeft == (chosenAnimalIndex == leftAnimalIndex);
        Sound.Play(isRight ? Sounds.Right : Sounds.Wrong);
        uiManager.ShowResult(isRight);
        After(2, StartNewRound);
    }

    /// <summary>Ends the turn and empties the seesaw.</summary>
    void ExitScene()
    {
        isGameActive = false;
        StopRoutines();
        Cancel(StartNewRound);
        seeSawController.ResetSeeSaw();
    }

    protected override bool OnBack()
    {
        if (!uiManager.gamePanel.IsShown) return false;
        ExitScene();
        uiManager.ShowStartPanel();
        return true;
    }
}
