namespace Whale.Frame;

/// <summary>
/// A part of the frame that lives as long as the app. <see cref="TrGameManager"/> makes them all before the first one starts,
/// so that from <see cref="Component.OnStart"/> on each can count on the others.
/// </summary>
public abstract class FrameService<T> : Single<T> where T : FrameService<T>
{
    protected static TrGameManager Game => TrGameManager.Instance!;
    protected static TrAPIConfig Api => TrAPIConfig.Instance!;
    protected static TrNetworkManager Server => TrNetworkManager.Instance!;
    protected static TrUserManager Users => TrUserManager.Instance!;
    protected static TrOfflineManager Uploads => TrOfflineManager.Instance!;
    protected static TrTrainingManager Training => TrTrainingManager.Instance!;
    protected static TrPanelTrainingManager Panels => TrPanelTrainingManager.Instance!;
    protected static TrGrowthManager Whale => TrGrowthManager.Instance!;
}
