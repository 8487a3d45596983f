namespace Whale.Frame;

/// <summary>Shows a warning instead of the day's statistics while nothing can be saved. Tries to save again every few seconds.</summary>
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
