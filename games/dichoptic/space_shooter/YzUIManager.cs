namespace Whale.Dichoptic.SpaceShooter;

/// <summary>Leads from the choice of the eye to the game and its result, and steers the ship.</summary>
public sealed class YzUIManager : Component
{
    public Node selectPanel, startPanel, gamePanel, gameOverPanel;
    public Button startGameButton, restartButton, backToMenuButton, leftMoveButton, rightMoveButton;
    public Label currentScoreText, finalScoreText, highScoreText;
    public YzPlayerController playerController;
    public YzGameManager gameManager;

    protected override void OnStart()
    {
        startGameButton.OnClick(StartGame);
        restartButton.OnClick(StartGame);
        backToMenuButton.OnClick(() => Show(selectPanel));
        Show(selectPanel);
    }

    public void SelectEye(Eye eye)
    {
        gameManager.eye = eye;
        Show(startPanel);
    }

    void StartGame()
    {
        Show(gamePanel);
        gameManager.StartGame();
    }

    protected override void OnUpdate() => playerController.mobileInput = Steering.Sideways(playerController, leftMoveButton, rightMoveButton);

    public void UpdateScoreDisplay(int score) => currentScoreText.Text = $"{score}";

    /// <summary>Over the empty field.</summary>
    public void ShowGameOverPanel(int finalScore, int highScore)
    {
        finalScoreText.Text = $"本次分数: {finalScore}";
        highScoreText.Text = $"最高分数: {highScore}";
        gameOverPanel.Open();
    }

    void Show(Node panel)
    {
        panel.Open();
        playerController.Node.IsActive = panel == gamePanel;
    }
}
