namespace Whale.Frame;

/// <summary>
/// Short names for the app's services, such as sign-in and uploads. <see cref="TrGameManager"/> creates them when "MainScene" first opens,
/// before any other component starts.
/// </summary>
static class Services
{
    /// <summary>Switches between the login view and the main view.</summary>
    public static TrGameManager Home => TrGameManager.Instance!;

    public static TrAPIConfig Api => TrAPIConfig.Instance!;
    public static TrNetworkManager Server => TrNetworkManager.Instance!;

    /// <summary>The signed-in child, and the accounts that this computer remembers.</summary>
    public static TrUserManager Users => TrUserManager.Instance!;

    public static TrOfflineManager Uploads => TrOfflineManager.Instance!;

    /// <summary>The records of how long the child has trained.</summary>
    public static TrTrainingManager Training => TrTrainingManager.Instance!;

    /// <summary>The time that each category may still be played today.</summary>
    public static TrPanelTrainingManager CategoryTime => TrPanelTrainingManager.Instance!;

    /// <summary>The experience and the level of the child's whale, not its picture.</summary>
    public static TrGrowthManager PetWhale => TrGrowthManager.Instance!;

    /// <summary>Creates a service if it doesn't exist yet. A service may use those that were created before it.</summary>
    public static void MakeIfMissing<T>() where T : Singleton<T>, new()
    {
        if (Singleton<T>.Instance is not null) return;
        var node = World.Current!.SceneRoot.AddChild(typeof(T).Name);
        node.KeepForever();
        node.Add<T>();
    }
}
