namespace Whale.Dichoptic.NumbersInOrder;

/// <summary>Leads from the choice of the eye to the numbers and back.</summary>
public sealed class shxqUIManager : Component
{
    public Node? selectionPanel, startGamePanel, gameplayPanel;
    public Button? startButton, backButton;
    public required shxqGameManager gameManager;
    public required shxqLevelManager levelManager;
    public required Field field;

    protected override void OnStart()
    {
        startButton.OnClick(StartGame);
        backButton.OnClick(ShowSelectionPanel);
        ShowSelectionPanel();
    }

    /// <summary>Each choice begins with the first level.</summary>
    public void SelectEye(Eye eye)
    {
        (gameManager.GameMode, gameManager.CurrentLevel, field.TrainedEye) = (eye, 1, eye);
        SetActivePanel(startGamePanel);
    }

    void StartGame()
    {
        SetActivePanel(gameplayPanel);
        levelManager.StartNewLevel();
    }

    void ShowSelectionPanel()
    {
        levelManager.ClearNumbers();
        SetActivePanel(selectionPanel);
    }

    /// <summary>Back to the choice of the eye. From there the key leads out of the game.</summary>
    protected override bool OnBack()
    {
        if (selectionPanel && selectionPanel.IsShown) return false;
        ShowSelectionPanel();
        return true;
    }

    void SetActivePanel(Node? panel) => panel.ShowInsteadOf(selectionPanel, startGamePanel, gameplayPanel);
}
