namespace Whale.Kit;

/// <summary>Holds the game's time and its sounds while another window is in front. What held it before holds it afterwards too.</summary>
public sealed class StillWhileAway : Component
{
    float scale = 1;

    protected override void OnEnable()
    {
        if (!World.IsInFront) OnFocus(false);
    }

    protected override void OnFocus(bool focused)
    {
        if (!focused) scale = Time.Scale;
        (Time.Scale, Sound.IsPaused) = focused ? (scale, false) : (0, true);
    }
}
