namespace Whale.Frame;

/// <summary>
/// Opens a game if its category has time left today. The code calls a category a panel, because its games are on a page of their own.
/// </summary>
public sealed class TrGameButton : Component
{
    public required string sceneName;

    /// <summary>Title of the game's category, for the training records.</summary>
    public required string trainingType;

    /// <summary>Title of the game, for the training records.</summary>
    public required string projectName;

    /// <summary>Whether the game ignores the category's daily time limit.</summary>
    public bool skipPanelTimeCheck;

    protected override void OnCreate() => Node.Get<Button>()!.OnClick(OnClick);

    void OnClick()
    {
        var panelName = FindPanelName();
        var panelKey = PanelKeyMapping.GetPanelKey(panelName);
        // Without a category, there is no time limit.
        var hasTimeLeft = panelKey == null || CategoryTime.IsPanelAvailable(panelKey);
        if (!hasTimeLeft && !skipPanelTimeCheck) return;

        // The game's return button shows the category's time, and leads back to the category.
        World.AppSettings.Set(TrReturnButton.PanelSetting, panelName);
        World.AppSettings.Set(TrReturnButton.SkipSetting, skipPanelTimeCheck ? 1 : 0);
        Training.PrepareTraining(trainingType, projectName, sceneName);
        World.Load(sceneName);
    }

    /// <summary>Returns the name of the page that contains this button, such as "XiePanel", or an empty string.</summary>
    string FindPanelName()
    {
        var node = Node.Parent;
        while (node) // The root has no parent.
        {
            if (node.Name.EndsWith("Panel", StringComparison.OrdinalIgnoreCase)) return node.Name;
            node = node.Parent;
        }
        return "";
    }
}
