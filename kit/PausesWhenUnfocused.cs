namespace Whale.Kit;

/// <summary>Pauses the game's time and sound while another window has the focus.</summary>
public sealed class PausesWhenUnfocused : Component
{
    /// <summary>Whether the game continues without sound while another window has the focus.</summary>
    public bool PausesOnlySound { get; init; }

    protected override void OnEnable() => Hold(!World.IsFocused);
    protected override void OnFocus(bool focused) => Hold(!focused);
    protected override void OnDisable() => Hold(false);

    void Hold(bool isHeld)
    {
        Sound.IsPaused = isHeld;
        if (isHeld && !PausesOnlySound) Time.Pause(this);
        else Time.Resume(this);
    }
}
