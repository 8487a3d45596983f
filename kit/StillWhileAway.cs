namespace Whale.Kit;

/// <summary>Holds the game's time and its sounds while another window is in front.</summary>
public sealed class StillWhileAway : Component
{
    protected override void OnEnable() => Hold(!World.IsInFront);
    protected override void OnFocus(bool focused) => Hold(!focused);

    void Hold(bool isHeld) => (Time.Scale, Sound.IsPaused) = (isHeld ? 0 : 1, isHeld);
}
