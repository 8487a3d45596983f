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
        Show(selectPanel);
    }

    /// <summary>Back to the choice of the eye, and from there out of the exercise.</summary>
    protected override bool OnBack()
    {
        if (selectPanel && selectPanel.IsShown) World.Leave();
        else BackToSelectPanel();
        return true;
    }

    void BackToSelectPanel()
    {
        gameManager.StopGame();
        Show(selectPanel);
    }

    public void SelectEye(Eye eye)
    {
        gameManager.SetEyeSelection(isLeft: eye == Eye.Left);
        Show(startPanel);
    }

    void StartGame()
    {
        Show(gamePanel);
        gameManager.StartGame();
    }

    void Show(Node? panel) => panel.ShowInsteadOf(selectPanel, startPanel, gamePanel);
}
