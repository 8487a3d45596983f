namespace Whale.Dichoptic.CrowdedFruit;

/// <summary>Ends the game when its scene is left. It is the first thing in the scene, so that it goes before what it stops.</summary>
public sealed class yjzsgSceneCleanup : Component
{
    protected override void OnDestroy() => CleanupAll();

    /// <summary>Can be called at any time and any number of times.</summary>
    public static void CleanupAll()
    {
        yjzsgGameManager.Instance?.CleanupBeforeSceneChange();
        yjzsgFruitSpawner.Instance?.ClearAllFruits();
        yjzsgUIManager.Instance?.RemoveButtonListeners();
        World.Current?.Log.Info("yjzsgSceneCleanup: 静态清理完成");
    }
}
