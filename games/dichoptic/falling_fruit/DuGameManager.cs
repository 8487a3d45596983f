namespace Whale.Dichoptic.FallingFruit;

/// <summary>Leads from the choice of the eye to the game, and shows all fruit to that eye alone.</summary>
public sealed class DuGameManager : Component
{
    public Node selectPanel, startPanel, gamePanel;
    public DuFruitSpawner spawner;

    /// <summary>Holds the fruit and the stars.</summary>
    public Node fruitLayer;

    public Field field;

    public void SwitchToSelectPanel() => selectPanel.Open();

    public void SelectEye(Eye eye)
    {
        fruitLayer.SeenBy(eye);
        spawner.eye = eye;
        field.TrainedEye = eye;
        startPanel.Open(back: ExitGame);
    }

    public void StartGame()
    {
        gamePanel.Open(back: ExitGame);
        spawner.StartSpawning();
    }

    public void ExitGame()
    {
        spawner.StopSpawning();
        SwitchToSelectPanel();
    }
}
