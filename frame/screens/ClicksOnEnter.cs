namespace Whale.Frame;

/// <summary>
/// Lets the enter key click the node's button. This works only after a second, so that a double Enter doesn't skip a page.
/// </summary>
sealed class ClicksOnEnter : Component
{
    const float Delay = 1;

    protected override void OnEnable() => Run(SetShortcut(Node.Get<Button>()!));

    static IEnumerator<Wait> SetShortcut(Button button)
    {
        button.Shortcuts = [];
        yield return Wait.RealSeconds(Delay);
        button.Shortcuts = [Key.Enter];
    }
}
