namespace Whale.Vision.PursuitSquare;

/// <summary>The start panel, and the buttons that begin, hold and end the exercise.</summary>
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

    /// <summary>Steps back to the start panel, and from there out of the exercise.</summary>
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
        pauseButton.SetPicture(gameManager.IsPaused ? Signs.Play : Signs.Pause);
    }

    void ReturnToMainMenu()
    {
        hasBegun = false;
        gameManager.Change(gameManager.IsResting ? gameManager.restPanel : gamePanel, startPanel);
        gameManager.InitializeGame();
    }
}
