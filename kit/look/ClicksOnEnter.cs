namespace Whale.Kit;

/// <summary>
/// Lets the enter key click the node's button. This works only after a second, so that a double Enter doesn't skip a page.
/// </summary>
public sealed class ClicksOnEnter : Component
{
    const float SecondsUntilReady = 1;

    /// <summary>
    /// Returns whether the key clicks this button at the moment. Set it if only one of several similar buttons is meant, such as the one of
    /// the next level. By default the key always does.
    /// </summary>
    public Func<bool> IsMainButton { get; init; } = () => true;

    Button Button => Node.Get<Button>()!;

    protected override void OnEnable() => Run(AddShortcutLater());

    IEnumerator<Wait> AddShortcutLater()
    {
        // The button may still have the key from the last time it was shown.
        Button.Shortcuts = [.. Button.Shortcuts.Where(key => key != Key.Enter)];
        yield return Wait.RealSeconds(SecondsUntilReady);
        if (IsMainButton()) Button.WithKey(Key.Enter);
    }
}
