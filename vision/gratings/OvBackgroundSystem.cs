namespace Whale.Vision.Gratings;

/// <summary>Lets the child choose one of three moving backgrounds, and plays only that one.</summary>
public sealed class OvBackgroundSystem : Component
{
    public Node levelSelectionPanel;

    /// <summary>Opens the <see cref="levelSelectionPanel"/> again.</summary>
    public Button chooseButton;

    // The three backgrounds, from wide to narrow stripes. 02, 06 and 08 stand for the levels 0, 1 and 2.
    public Node level02Panel, level06Panel, level08Panel;
    public Button level02Button, level06Button, level08Button;
    public OvGratingController level02Controller, level06Controller, level08Controller;

    protected override void OnStart()
    {
        level02Button.OnClick(() => SelectLevel(0));
        level06Button.OnClick(() => SelectLevel(1));
        level08Button.OnClick(() => SelectLevel(2));
        chooseButton.OnClick(ShowLevelSelection);
        ShowLevelSelection();
    }

    /// <summary>Shows the gratings of a level one after another, starting with the first.</summary>
    /// <param name="level">From 0 (wide stripes) to 2 (narrow stripes).</param>
    public void SelectLevel(int level)
    {
        Node[] panels = [level02Panel, level06Panel, level08Panel];
        Show(panels[level]);

        OvGratingController[] controllers = [level02Controller, level06Controller, level08Controller];
        foreach (var controller in controllers) controller.StopPlayback();
        controllers[level].RestartPlayback();

        // If the child later opens the choice again and cancels it, this level returns.
        levelSelectionPanel.Get<BackgroundChooser>()!.OnCancel = () => SelectLevel(level);
    }

    public void ShowLevelSelection() => Show(levelSelectionPanel);

    void Show(Node panel) => panel.ShowInsteadOf(levelSelectionPanel, level02Panel, level06Panel, level08Panel);
}
