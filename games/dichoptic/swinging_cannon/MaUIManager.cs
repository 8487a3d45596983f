namespace Whale.Dichoptic.SwingingCannon;

/// <summary>Leads from the choice of the eye to the game and back to its start.</summary>
public sealed class MaUIManager : Component
{
    public Node? selectionPanel, startPanel, gamePanel;
    public Button? startGameButton, fireButton, backToMenuButton;
    public Label? scoreText;
    public required MaGameManager gameManager;

    protected override void OnStart()
    {
        startGameButton.OnClick(StartGame);
        fireButton.OnPress(() => gameManager.canonController.FireBullet(gameManager));
        backToMenuButton.OnClick(ReturnToStartMenu);
        Show(selectionPanel);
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

    void ReturnToStartMenu()
    {
        gameManager.StopGame();
        Show(startPanel);
    }

    /// <summary>Back to the start of the game. From there the key leads out of it.</summary>
    protected override bool OnBack()
    {
        if (!gamePanel || !gamePanel.IsShown) return false;
        ReturnToStartMenu();
        return true;
    }

    public void UpdateScoreText(int score) => scoreText.SetText($"分数: {score}");

    void Show(Node? panel) => panel.ShowInsteadOf(selectionPanel, startPanel, gamePanel);
}
