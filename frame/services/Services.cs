namespace Whale.Frame;

/// <summary>
/// The parts of the frame that live as long as the app, by short names. <see cref="TrGameManager"/> makes them all when
/// "MainScene" opens for the first time, before anything else of it starts.
/// </summary>
static class Services
{
    public static TrGameManager Game => TrGameManager.Instance!;
    public static TrAPIConfig Api => TrAPIConfig.Instance!;
    public static TrNetworkManager Server => TrNetworkManager.Instance!;
    public static TrUserManager Users => TrUserManager.Instance!;
    public static TrOfflineManager Uploads => TrOfflineManager.Instance!;
    public static TrTrainingManager Training => TrTrainingManager.Instance!;
    public static TrPanelTrainingManager Panels => TrPanelTrainingManager.Instance!;
    public static TrGrowthManager Growth => TrGrowthManager.Instance!;
}
