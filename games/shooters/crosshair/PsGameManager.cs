namespace Whale.Shooters.Crosshair;

/// <summary>Runs a round without end, until the child leaves. All planes and parachutes are children of its node.</summary>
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
