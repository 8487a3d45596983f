namespace Whale.Vision.PursuitSquare;

/// <summary>Handles the buttons that start, pause and end the exercise.</summary>
public sealed class YaUIController : Component
{
    public Node startPanel, gamePanel;
    public Button startButton, pauseButton, returnButton;
    public YaGameManager gameManager;

    bool hasStarted;

    protected override void OnStart()
    {
        startButton.OnClick(StartGame);
        pauseButton.OnClick(TogglePause);
        returnButton.OnClick(ReturnToMainMenu);
    }

    void StartGame()
    {
        hasStarted = true;
        gameManager.Change(startPanel, gamePanel);
        gameManager.InitializeGame();
        gameManager.ball.ShowNextPicture();
        TogglePause(); // `InitializeGame` has paused the training, so this starts it.
    }

    void TogglePause()
    {
        gameManager.TogglePause();
        pauseButton.SetPicture(gameManager.IsPaused ? Icons.Play : Icons.Pause);
    }

    /// <summary>Returns to the start panel, or leaves the exercise if that panel is already open.</summary>
    protected override bool OnBack()
    {
        if (!hasStarted) return false;
        ReturnToMainMenu();
        return true;
    }

    /// <summary>Returns to the start panel of this exercise, not to the main screen of the app.</summary>
    void ReturnToMainMenu()
    {
        hasStarted = false;
        var currentPanel = gameManager.IsResting ? gameManager.restPanel : gamePanel;
        gameManager.Change(currentPanel, startPanel);
        gameManager.InitializeGame(); // also stops the current training or rest
    }
}
