namespace Whale.Dichoptic.CountFruit;

/// <summary>The two pages of the game.</summary>
public sealed class ShuUIManager : Component
{
    public Node startPanel, gamePanel;
    public Button startGameButton;
    public ShuGameManager gameManager;

    protected override void OnStart() => startGameButton.OnClick(ShowGamePanel);

    void ShowGamePanel()
    {
        gamePanel.Open(back: ShowStartPanel);
        gameManager.StartNewRound();
    }

    void ShowStartPanel()
    {
        gameManager.CleanupOnExit();
        startPanel.Open();
    }
}
