namespace Whale.Kit;

/// <summary>Pauses the game's time and sounds while another window is in front.</summary>
public sealed class PausesWhenUnfocused : Component
{
    /// <summary>Whether only the sounds pause.</summary>
    public bool GoesOnSilently { get; init; }

    protected override void OnEnable() => Hold(!World.IsInFront);
    protected override void OnFocus(bool focused) => Hold(!focused);
    protected override void OnDisable() => Hold(false);

    void Hold(bool isHeld)
    {
        Sound.IsPaused = isHeld;
        if (isHeld && !GoesOnSilently) Time.Pause(this);
        else Time.Resume(this);
    }
}
