namespace Whale.Dichoptic.SwingingCannon;

/// <summary>Leads from the choice of the eye to the game and back to its start.</summary>
public sealed class MaUIManager : Component
{
    public Node selectionPanel, startPanel, gamePanel;
    public Button startGameButton, fireButton, backToMenuButton;
    public Label scoreText;
    public MaGameManager gameManager;

    protected override void OnStart()
    {
        startGameButton.OnClick(StartGame);
        fireButton.OnPress(() => gameManager.canonController.FireBullet(gameManager));
        backToMenuButton.OnClick(ReturnToStartMenu);
    }

    public void SelectEye(Eye eye)
    {
        gameManager.eye = eye;
        startPanel.Open();
    }

    void StartGame()
    {
        gamePanel.Open(back: ReturnToStartMenu);
        gameManager.StartGame();
    }

    void ReturnToStartMenu()
    {
        gameManager.StopGame();
        startPanel.Open();
    }

    public void UpdateScoreText(int score) => scoreText.Text = $"分数: {score}";
}
