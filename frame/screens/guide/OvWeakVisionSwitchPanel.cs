namespace Whale.Frame;

/// <summary>Lets a new child or their parents confirm the type of amblyopia.</summary>
public sealed class OvWeakVisionSwitchPanel : Component
{
    public Node switchPanel;
    public required Button hyperopiaButton;

    protected override void OnCreate() => hyperopiaButton.OnClick(OnHyperopiaSelected);

    public void ShowPanel() => switchPanel.Show();

    void OnHyperopiaSelected()
    {
        OvWeakVisionTypeManager.Instance!.SetVisionType(WeakVisionType.Hyperopia);
        switchPanel.Hide();
    }
}
