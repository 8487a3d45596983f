namespace Whale.Shooters.Crosshair;

/// <summary>Starts and resets the game. All planes and parachutes are child nodes of this node.</summary>
public sealed class PsGameManager : Game
{
    public PsPlaneSpawner planeSpawner;
    public PsScoreManager scoreManager;
    public PsCrosshair crosshair;

    protected override void ResetRound()
    {
        SetGameComponentsActive(false);
        foreach (var node in Node.Children) node.Destroy();
        scoreManager.ResetScore();
    }

    protected override void Begin() => SetGameComponentsActive(true);

    void SetGameComponentsActive(bool isActive)
    {
        planeSpawner.IsEnabled = isActive;
        crosshair.Node.IsActive = isActive;
    }
}
