namespace Whale.Vision.PursuitSquare;

/// <summary>Handles the buttons that start, pause and end the exercise.</summary>
public sealed class YaUIController : Component
{
    public Node startPanel, gamePanel;
    public Button startButton, pauseButton, returnButton;
    public YaGameManager gameManager;

    bool hasBegun;

    protected override void OnStart()
    {
        startButton.OnClick(StartGame);
        pauseButton.OnClick(TogglePause);
        returnButton.OnClick(ReturnToMainMenu);
    }

    /// <summary>Returns to the start panel, or leaves the exercise if that panel is already open.</summary>
    protected override bool OnBack()
    {
        if (!hasBegun) return false;
        ReturnToMainMenu();
        return true;
    }

    void StartGame()
    {
        hasBegun = true;
        gameManager.restPanel.Hide();
        gameManager.Change(startPanel, gamePanel);
        gameManager.InitializeGame();
        gameManager.ball.TakeNext();
        TogglePause();
    }

    void TogglePause()
    {
        gameManager.TogglePause();
        pauseButton.SetPicture(gameManager.IsPaused ? Icons.Play : Icons.Pause);
    }

    void ReturnToMainMenu()
    {
        hasBegun = false;
        gameManager.Change(gameManager.IsResting ? gameManager.restPanel : gamePanel, startPanel);
        gameManager.InitializeGame();
    }
}
