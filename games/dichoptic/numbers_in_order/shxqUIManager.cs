namespace Whale.Dichoptic.NumbersInOrder;

/// <summary>Leads from the choice of the eye to the numbers and back.</summary>
public sealed class shxqUIManager : Component
{
    public Node selectionPanel, startGamePanel, gameplayPanel;
    public Button startButton, backButton;
    public shxqGameManager gameManager;
    public shxqLevelManager levelManager;
    public Field field;

    protected override void OnStart()
    {
        startButton.OnClick(StartGame);
        backButton.OnClick(ShowSelectionPanel);
    }

    /// <summary>Each choice begins with the first level.</summary>
    public void SelectEye(Eye eye)
    {
        (gameManager.GameMode, gameManager.CurrentLevel, field.TrainedEye) = (eye, 1, eye);
        startGamePanel.Open(back: ShowSelectionPanel);
    }

    void StartGame()
    {
        gameplayPanel.Open(back: ShowSelectionPanel);
        levelManager.StartNewLevel();
    }

    void ShowSelectionPanel()
    {
        levelManager.ClearNumbers();
        selectionPanel.Open();
    }
}
