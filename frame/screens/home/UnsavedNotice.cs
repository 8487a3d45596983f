namespace Whale.Frame;

/// <summary>Tells in the place of the day's figures that nothing can be saved, for as long as it is so. What waits is saved as soon as it can be.</summary>
public sealed class UnsavedNotice : Component
{
    const float Period = 5;

    public required Node figures, notice;

    protected override void OnStart()
    {
        Check();
        Every(Period, Check);
    }

    void Check() => (TrAndroidStorage.TrySave() ? figures : notice).ShowInsteadOf(figures, notice);
}
