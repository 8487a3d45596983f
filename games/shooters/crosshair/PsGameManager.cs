namespace Whale.Shooters.Crosshair;

/// <summary>Goes on until the child leaves. All that flies is below its node.</summary>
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

    void SetGameComponentsActive(bool isActive) => (planeSpawner.IsEnabled, crosshair.Node.IsActive) = (isActive, isActive);
}
