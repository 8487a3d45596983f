namespace Whale.Vision.PursuitSquare;

/// <summary>The start panel, and the buttons that begin, hold and end the exercise.</summary>
public sealed class YaUIController : Component
{
    public Node startPanel, gamePanel;
    public Button startButton, pauseButton, returnButton;
    public YaGameManager gameManager;

    protected override void OnStart()
    {
        startPanel.ShowInsteadOf(gamePanel);
        startButton.OnClick(StartGame);
        pauseButton.OnClick(TogglePause);
        returnButton.OnClick(ReturnToMainMenu);
    }

    void StartGame()
    {
        gameManager.InitializeGame();
        gameManager.ball.TakeNext();
        gameManager.Change(startPanel, gamePanel);
        TogglePause();
    }

    void TogglePause()
    {
        gameManager.TogglePause();
        pauseButton.SetPicture(gameManager.IsPaused ? Signs.Play : Signs.Pause);
    }

    void ReturnToMainMenu()
    {
        gameManager.InitializeGame();
        gameManager.Change(gamePanel, startPanel);
    }
}
