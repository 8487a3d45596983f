namespace Whale.Vision.Looming;

/// <summary>Leads from the choice of the eye to the start, and from there to the stimulus.</summary>
public sealed class YcUIManager : Component
{
    public required YcGameManager gameManager;
    public Node? selectPanel, startPanel, gamePanel;
    public Button? startGameButton;

    protected override void OnStart()
    {
        startGameButton.OnClick(StartGame);
        selectPanel.Open(back: World.Leave);
    }

    void BackToSelectPanel()
    {
        gameManager.StopGame();
        selectPanel.Open(back: World.Leave);
    }

    public void SelectEye(Eye eye)
    {
        gameManager.SetEyeSelection(isLeft: eye == Eye.Left);
        startPanel.Open(back: BackToSelectPanel);
    }

    void StartGame()
    {
        gamePanel.Open(back: BackToSelectPanel);
        gameManager.StartGame();
    }
}
