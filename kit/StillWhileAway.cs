namespace Whale.Kit;

/// <summary>Holds the game's time and its sounds while another window is in front.</summary>
public sealed class StillWhileAway : Component
{
    protected override void OnEnable() => Hold(!World.IsInFront);
    protected override void OnFocus(bool focused) => Hold(!focused);
    protected override void OnDisable() => Hold(false);

    void Hold(bool isHeld)
    {
        Sound.IsPaused = isHeld;
        if (isHeld) Time.Hold(this);
        else Time.LetGo(this);
    }
}
