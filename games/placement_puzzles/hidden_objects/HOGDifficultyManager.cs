namespace Whale.PlacementPuzzles.HiddenObjects;

/// <summary>Begins a game of the chosen difficulty, and ends it.</summary>
public sealed class HOGDifficultyManager : Component
{
    public Node mainMenuUI, gamePanel, optionsScreen;
    public Button optionsButton, continueButton, leaveButton, restartButton, menuButton;
    public Screens screens;

    Difficulty current = Difficulty.All[0];
    HOGGameController? currentGameController;

    protected override void OnStart()
    {
        restartButton.OnClick(() => StartGame(current));
        menuButton.OnClick(ReturnToMainMenu);
        leaveButton.OnClick(ReturnToMainMenu);
        optionsButton.OnClick(ShowOptions);
        continueButton.OnClick(GoOn);
        screens.back = ReturnToMainMenu;
    }

    public void StartGame(Difficulty difficulty)
    {
        EndGame();
        current = difficulty;
        screens.scoreBar.Hide();
        gamePanel.Open(ShowOptions);
        currentGameController = Node.AddChild("GameController").Add(new HOGGameController { difficulty = difficulty, screens = screens });
    }

    /// <summary>The back key holds a round at first, and then leaves it.</summary>
    void ShowOptions()
    {
        if (currentGameController!.PauseTimer()) optionsScreen.Open(ReturnToMainMenu);
        else ReturnToMainMenu();
    }

    void GoOn()
    {
        gamePanel.Open(ShowOptions);
        currentGameController!.StartTimer();
    }

    void ReturnToMainMenu()
    {
        EndGame();
        mainMenuUI.Open();
    }

    void EndGame()
    {
        screens.clock.Stop();
        if (currentGameController) currentGameController.Node.Destroy();
    }
}
