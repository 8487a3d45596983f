namespace Whale.Engine;

/// <summary>
/// Does something when it is clicked. A button to be held down is one of these too: it uses
/// <see cref="Control.Pressed"/> and <see cref="Control.Released"/>.
/// </summary>
public sealed class Button : Control
{
    public Signal Clicked { get; } = new();

    /// <summary>Asked at each click whether it counts.</summary>
    public Func<bool>? Counts { get; set; }

    protected internal override void OnPointerClick() => Click();

    /// <summary>Does what the player's click does.</summary>
    public void Click()
    {
        if (IsUsable && Counts?.Invoke() != false) Clicked.Raise();
    }
}
