namespace Whale.Frame;

/// <summary>
/// The parts of the frame that live as long as the app, by short names. <see cref="TrGameManager"/> makes them all when
/// "MainScene" opens for the first time, before anything else of it starts.
/// </summary>
static class Services
{
    public static TrGameManager Home => TrGameManager.Instance!;
    public static TrAPIConfig Api => TrAPIConfig.Instance!;
    public static TrNetworkManager Server => TrNetworkManager.Instance!;
    public static TrUserManager Users => TrUserManager.Instance!;
    public static TrOfflineManager Uploads => TrOfflineManager.Instance!;
    public static TrTrainingManager Training => TrTrainingManager.Instance!;
    public static TrPanelTrainingManager Panels => TrPanelTrainingManager.Instance!;
    public static TrGrowthManager Growth => TrGrowthManager.Instance!;

    /// <summary>Makes a service unless it is there already. It finds those before it when it is created.</summary>
    public static void Make<T>() where T : Singleton<T>, new()
    {
        if (Singleton<T>.Instance is not null) return;
        var node = World.Current!.SceneRoot.AddChild(typeof(T).Name);
        node.KeepForever();
        node.Add<T>();
    }
}
