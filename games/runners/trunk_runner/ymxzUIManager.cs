namespace Whale.Runners.TrunkRunner;

/// <summary>The game's pages, the buttons that begin a run, and which way the trunk rolls.</summary>
public sealed class ymxzUIManager : Component
{
    public Node startPanel, gamePanel, overPanel, soundPage;
    public Button startButton, againButton;

    /// <summary>Shows which way the next tap rolls the trunk.</summary>
    public Picture direction;

    public void ShowDirection(int way) => direction.ScaleTo(new Vector3(1, way, 1), 0.3f).Ease(Ease.OutBack);
}
