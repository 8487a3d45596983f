namespace Whale.Frame;

/// <summary>Shows a warning instead of the day's statistics while nothing can be saved. Tries to save again every few seconds.</summary>
public sealed class UnsavedNotice : Component
{
    const float SecondsBetweenChecks = 5;

    public required Node statistics, notice;

    protected override void OnStart()
    {
        TryToSave();
        Every(SecondsBetweenChecks, TryToSave);
    }

    void TryToSave()
    {
        var isSaved = TrAndroidStorage.TrySave();
        var shown = isSaved ? statistics : notice;
        shown.ShowInsteadOf(statistics, notice);
    }
}
