namespace Whale.Dichoptic.FallingFruit;

/// <summary>Leads from the choice of the eye to the game, and shows all fruit to that eye alone.</summary>
public sealed class DuGameManager : Component
{
    public Node? selectPanel, startPanel, gamePanel;
    public DuFruitSpawner? spawner;

    /// <summary>Holds the fruit that doesn't fall.</summary>
    public Node? fruitLayer;

    public Field? field;

    protected override void OnStart() => SwitchToSelectPanel();

    public void SwitchToSelectPanel() => Show(selectPanel);

    public void SelectEye(Eye eye)
    {
        if (fruitLayer) fruitLayer.SeenBy(eye);
        if (spawner) spawner.eye = eye;
        if (field) field.TrainedEye = eye;
        Show(startPanel);
    }

    public void StartGame()
    {
        Show(gamePanel);
        if (spawner) spawner.StartSpawning();
    }

    public void ExitGame()
    {
        if (spawner) spawner.StopSpawning();
        SwitchToSelectPanel();
    }

    /// <summary>Back to the choice of the eye. From there the key leads out of the game.</summary>
    protected override bool OnBack()
    {
        if (selectPanel && selectPanel.IsShown) return false;
        ExitGame();
        return true;
    }

    void Show(Node? panel) => panel.ShowInsteadOf(selectPanel, startPanel, gamePanel);
}
