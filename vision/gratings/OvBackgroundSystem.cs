namespace Whale.Vision.Gratings;

/// <summary>Lets the child choose one of three moving backgrounds, and plays only that one.</summary>
public sealed class OvBackgroundSystem : Component
{
    public Node levelSelectionPanel, level02Panel, level06Panel, level08Panel;
    public Button level02Button, level06Button, level08Button, chooseButton;
    public OvGratingController level02Controller, level06Controller, level08Controller;

    protected override void OnStart()
    {
        level02Button.OnClick(() => SelectLevel(0));
        level06Button.OnClick(() => SelectLevel(1));
        level08Button.OnClick(() => SelectLevel(2));
        chooseButton.OnClick(ShowLevelSelection);
        ShowLevelSelection();
    }

    /// <summary>Plays the gratings of a level from the first one on.</summary>
    public void SelectLevel(int level)
    {
        var (panel, controller) = level switch
        {
            0 => (level02Panel, level02Controller),
            1 => (level06Panel, level06Controller),
            2 => (level08Panel, level08Controller),
            _ => default,
        };
        Show(panel);
        foreach (var other in (ReadOnlySpan<OvGratingController?>)[level02Controller, level06Controller, level08Controller])
            if (other) other.StopPlayback();
        if (controller) controller.RestartPlayback();
    }

    public void ShowLevelSelection() => Show(levelSelectionPanel);

    void Show(Node? panel) => panel.ShowInsteadOf(levelSelectionPanel, level02Panel, level06Panel, level08Panel);
}
