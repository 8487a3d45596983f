namespace Whale.Engine;

public sealed class Toggle : Control
{
    bool isOn;

    /// <summary>Whether the switch is on. Changing this raises <see cref="Changed"/>.</summary>
    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value) return;
            isOn = value;
            Changed.Raise(value);
        }
    }

    public Signal<bool> Changed { get; } = new();

    protected internal override void OnPointerClick()
    {
        if (IsUsable) IsOn = !IsOn;
    }
}
