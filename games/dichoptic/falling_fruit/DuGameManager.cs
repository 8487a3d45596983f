namespace Whale.Dichoptic.FallingFruit;

/// <summary>Leads from the choice of the eye to the game, and shows all fruit to that eye alone.</summary>
public sealed class DuGameManager : Component
{
    public Node? selectPanel, startPanel, gamePanel;
    public DuFruitSpawner? spawner;

    /// <summary>Holds the fruit that doesn't fall.</summary>
    public Node? fruitLayer;

    public Field? field;

    public void SwitchToSelectPanel() => selectPanel.Open();

    public void SelectEye(Eye eye)
    {
        if (fruitLayer) fruitLayer.SeenBy(eye);
        if (spawner) spawner.eye = eye;
        if (field) field.TrainedEye = eye;
        startPanel.Open(back: ExitGame);
    }

    public void StartGame()
    {
        gamePanel.Open(back: ExitGame);
        if (spawner) spawner.StartSpawning();
    }

    public void ExitGame()
    {
        if (spawner) spawner.StopSpawning();
        SwitchToSelectPanel();
    }
}
