namespace Whale.Vision.Looming;

/// <summary>Leads from the choice of the eye to the start, and from there to the stimulus.</summary>
public sealed class YcUIManager : Component
{
    public required YcGameManager gameManager;
    public Node? selectPanel, startPanel, gamePanel;
    public Button? leftEyeButton, rightEyeButton, startGameButton;

    protected override void OnStart()
    {
        leftEyeButton.OnClick(() => SelectEye(isLeft: true));
        rightEyeButton.OnClick(() => SelectEye(isLeft: false));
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

    void SelectEye(bool isLeft)
    {
        gameManager.SetEyeSelection(isLeft);
        Show(startPanel);
    }

    void StartGame()
    {
        Show(gamePanel);
        gameManager.StartGame();
    }

    void Show(Node? panel) => panel.ShowInsteadOf(selectPanel, startPanel, gamePanel);
}
