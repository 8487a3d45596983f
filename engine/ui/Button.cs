namespace Whale.Engine;

/// <summary>
/// A button that can be clicked. For an action that lasts while the button is held, use <see cref="Control.Pressed"/> and
/// <see cref="Control.Released"/>.
/// </summary>
public sealed class Button : Control
{
    public Signal Clicked { get; } = new();

    /// <summary>Called on each click. If it returns false, the click is ignored.</summary>
    public Func<bool>? AcceptsClick { get; set; }

    protected internal override void OnPointerClick() => Click();

    /// <summary>Simulates a click by the player.</summary>
    public void Click()
    {
        if (!IsUsable) return;
        var isAccepted = AcceptsClick == null || AcceptsClick();
        if (isAccepted) Clicked.Raise();
    }
}
