namespace Whale.Frame;

/// <summary>
/// Shows a warning instead of the day's statistics while nothing can be saved, or if the parents' training plan has a mistake. Tries to
/// save again every few seconds.
/// </summary>
public sealed class UnsavedNotice : Component
{
    const float SecondsBetweenChecks = 5;

    /// <summary>Longer descriptions of a mistake are cut off, so that the warning fits on the page. The log has the whole text.</summary>
    const int MaxMistakeLength = 41;

    public required Node statistics, notice, planNotice;
    public required Label planMistakeText;

    /// <summary>The statistics, or the warning about the training plan.</summary>
    Node shownWhenSaved = null!;

    protected override void OnStart()
    {
        // A clinic's server has its own plan.
        var mistakes = Api.UsesEmbeddedServer ? TrainingPlan.Read(World.Folder, Log).Mistakes : [];
        shownWhenSaved = mistakes.Count > 0 ? planNotice : statistics;
        if (mistakes.Count > 0) planMistakeText.Text = AdviceOn(mistakes[0]);
        TryToSave();
        Every(SecondsBetweenChecks, TryToSave);
    }

    static string AdviceOn(string mistake)
    {
        var shortMistake = mistake.Truncate(MaxMistakeLength, ellipsis: "…");
        return $"{shortMistake}\n请改好“{TrainingPlan.FileName}”，再重开本应用。";
    }

    void TryToSave()
    {
        var isSaved = TrAndroidStorage.TrySave();
        var shown = isSaved ? shownWhenSaved : notice;
        shown.ShowInsteadOf(statistics, notice, planNotice);
    }
}
