namespace Whale.Frame;

/// <summary>Opens a game if its category has time left today.</summary>
public sealed class TrGameButton : Component
{
    public required string sceneName;
    public required string trainingType;
    public required string projectName;

    /// <summary>Whether the game ignores the category's daily time limit.</summary>
    public bool skipPanelTimeCheck;

    protected override void OnCreate() => Node.Get<Button>()!.OnClick(OnClick);

    void OnClick()
    {
        var panelName = FindPanelName();
        var panelKey = PanelKeyMapping.GetPanelKey(panelName);
        var hasTimeLeft = panelKey == null || Panels.IsPanelAvailable(panelKey);
        if (!hasTimeLeft && !skipPanelTimeCheck) return;

        World.AppSettings.Set(TrReturnButton.PanelSetting, panelName);
        World.AppSettings.Set(TrReturnButton.SkipSetting, skipPanelTimeCheck ? 1 : 0);
        Training.PrepareTraining(trainingType, projectName, sceneName);
        World.Load(sceneName);
    }

    /// <summary>Returns the panel name of the category that contains this button, or an empty string.</summary>
    string FindPanelName()
    {
        for (var node = Node.Parent; node; node = node.Parent)
        {
            if (node.Name.EndsWith("Panel", StringComparison.OrdinalIgnoreCase)) return node.Name;
        }
        return "";
    }
}
