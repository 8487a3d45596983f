namespace Whale.Engine;

/// <summary>A switch that is on or off.</summary>
public sealed class Toggle : Control
{
    bool isOn;

    /// <summary>Listeners are also called when code changes the value.</summary>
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
