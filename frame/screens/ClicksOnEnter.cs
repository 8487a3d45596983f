namespace Whale.Frame;

/// <summary>
/// Lets the enter key click the node's button. This works only after a second, so that a double Enter doesn't skip a page.
/// </summary>
sealed class ClicksOnEnter : Component
{
    const float SecondsUntilReady = 1;

    protected override void OnEnable() => Run(AddShortcutLater());

    IEnumerator<Wait> AddShortcutLater()
    {
        var button = Node.Get<Button>()!;
        button.Shortcuts = [];
        yield return Wait.RealSeconds(SecondsUntilReady);
        button.Shortcuts = [Key.Enter];
    }
}
