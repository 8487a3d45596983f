namespace Whale.Frame;

/// <summary>
/// Opens a game if its category has time left today. The code calls a category a panel, because its games are on a page of their own.
/// </summary>
public sealed class TrGameButton : Component
{
    public required string sceneName;

    public required TrainingCategory trainingType;

    /// <summary>Title of the game, for the training records.</summary>
    public required string projectName;

    /// <summary>Whether the game ignores the category's daily time limit.</summary>
    public bool skipPanelTimeCheck;

    protected override void OnCreate() => Node.Get<Button>()!.OnClick(OnClick);

    void OnClick()
    {
        var hasTimeLeft = CategoryTime.IsPanelAvailable(trainingType.PanelKey);
        if (!hasTimeLeft && !skipPanelTimeCheck) return;

        // The game's return button shows the category's time, and leads back to the category.
        World.AppSettings.Set(TrReturnButton.PanelSetting, trainingType.PanelName);
        World.AppSettings.Set(TrReturnButton.SkipSetting, skipPanelTimeCheck ? 1 : 0);
        Training.PrepareTraining(trainingType.Title, projectName, sceneName);
        World.Load(sceneName);
    }
}
