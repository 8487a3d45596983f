namespace Whale.Frame;

/// <summary>
/// Shows one of three warnings instead of the day's statistics: nothing can be saved, the computer's date is wrong, or the parents'
/// training plan has a mistake. Tries to save again every few seconds.
/// </summary>
public sealed class UnsavedNotice : Component
{
    const float SecondsBetweenChecks = 5;

    /// <summary>Longer descriptions of a mistake are cut off, so that the warning fits on the page. The log has the whole text.</summary>
    const int MaxMistakeLength = 41;

    public required Node statistics;

    /// <summary>The warning that nothing can be saved.</summary>
    public required Node notice;

    public required Node dateNotice, planNotice;
    public required Label planMistakeText;

    /// <summary>The statistics, or the warning about the training plan.</summary>
    Node statisticsOrPlanNotice = null!;

    protected override void OnStart()
    {
        // A clinic's server has its own plan.
        var mistakes = Api.UsesEmbeddedServer ? TrainingPlan.Read(World.Folder, Log).Mistakes : [];
        statisticsOrPlanNotice = mistakes.Count > 0 ? planNotice : statistics;
        if (mistakes.Count > 0) planMistakeText.Text = AdviceOn(mistakes[0]);
        SaveAndWarn();
        Every(SecondsBetweenChecks, SaveAndWarn);
    }

    static string AdviceOn(string mistake)
    {
        var shortMistake = mistake.Truncate(MaxMistakeLength, ellipsis: "…");
        return $"{shortMistake}\n请改好“{TrainingPlan.FileName}”，再重开本应用。";
    }

    /// <summary>Tries to save, and shows only the most important warning.</summary>
    void SaveAndWarn()
    {
        var shown = statisticsOrPlanNotice;
        if (!TrTimeUtil.IsPossible(TrTimeUtil.GetBeijingDateText())) shown = dateNotice;
        if (!TrAndroidStorage.TrySave()) shown = notice;
        shown.ShowInsteadOf(statistics, notice, dateNotice, planNotice);
    }
}
