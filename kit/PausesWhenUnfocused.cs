namespace Whale.Kit;

/// <summary>Pauses the game's time and sound while another window has the focus.</summary>
public sealed class PausesWhenUnfocused : Component
{
    /// <summary>Whether the game continues without sound while another window has the focus.</summary>
    public bool PausesOnlySound { get; init; }

    protected override void OnEnable() => SetPaused(!World.IsFocused);
    protected override void OnFocus(bool focused) => SetPaused(!focused);
    protected override void OnDisable() => SetPaused(false);

    void SetPaused(bool isPaused)
    {
        Sound.IsPaused = isPaused;
        if (isPaused && !PausesOnlySound) Time.Pause(this);
        else Time.Resume(this);
    }
}
