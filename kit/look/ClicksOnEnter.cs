namespace Whale.Kit;

/// <summary>
/// Lets the enter key click the node's button. This works only after a second, so that a double Enter doesn't skip a page.
/// </summary>
public sealed class ClicksOnEnter : Component
{
    const float SecondsUntilReady = 1;

    protected override void OnEnable() => Run(AddShortcutLater());

    IEnumerator<Wait> AddShortcutLater()
    {
        var button = Node.Get<Button>()!;
        button.Shortcuts = [.. button.Shortcuts.Where(static key => key != Key.Enter)];
        yield return Wait.RealSeconds(SecondsUntilReady);
        button.WithKey(Key.Enter);
    }
}
