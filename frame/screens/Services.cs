namespace Whale.Frame;

/// <summary>What the screens ask and tell. All of it is there once "MainScene" has been opened.</summary>
static class Services
{
    public static TrGameManager Game => TrGameManager.Instance!;
    public static TrUserManager Users => TrUserManager.Instance!;
    public static TrTrainingManager Training => TrTrainingManager.Instance!;
    public static TrPanelTrainingManager Panels => TrPanelTrainingManager.Instance!;
    public static TrGrowthManager Growth => TrGrowthManager.Instance!;
}
